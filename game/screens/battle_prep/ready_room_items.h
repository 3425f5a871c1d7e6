#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/screens/shop/item_button_ui.h"
#include "game/ui/layout_binder.h"

// The three items that help in a battle. Those that the player owns come along by themselves; here he reads
// what they do and buys more.
class ReadyRoomItems {
 public:
  void Bind(LayoutBinder& layout);
  void OnNodesLoaded();

  void SetVisible(bool visible);
  void ShowItems();
  void UpdateCounts();

 private:
  void ItemBtnSelector(int slot, int itemNo);
  void BuyBtnSelector();

  int selectedNo_ = 0;
  std::array<Ref<ItemButtonUi>, 3> items_;
  Ref<engine::Node> panel_;
  Ref<engine::TextLabel> description_;
  Ref<engine::ControlButton> buy_;
  Ref<engine::BitmapLabel> price_;
  Ref<engine::Sprite> currency_;
};
