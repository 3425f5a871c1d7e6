#pragma once

#include <array>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// What the shown character costs, and the way to buy it. A costume of a pilot whom the player lacks comes
// with the pilot, so it has two prices.
class CharacterPricePanel {
 public:
  void Bind(LayoutBinder& layout);
  void Show(int character);

  static std::string GetNameWithPilot(int character);
  static void AskToBuy(int character);

 private:
  struct Slot {
    Ref<engine::BitmapLabel> price, priceBefore;
    Ref<engine::Sprite> ground, arrow;
  };

  void ShowSlot(Slot& slot, int character);
  static void HideSlot(Slot& slot);

  std::array<Slot, 2> slots_;
  Ref<engine::Node> wrapper_;
  Ref<engine::Sprite> plus_, discountInfo_;
  Ref<ZoomControlButtonUi> buyButton_;
};
