#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/data/data_records.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// How a page orders the player's spirits. Of its two buttons the one that names the order in force is shown;
// a press changes to the other order.
class CardOrder {
 public:
  struct Names {
    const char *byPropertyButton, *byPropertySelector, *byReinforceButton, *byReinforceSelector;
  };
  void Bind(LayoutBinder& layout, const Names& names, std::function<void()> changed);
  void Begin() { Set(true); }  // by element

  std::vector<const CardData*> GetOwnCards() const;
  void SetButtonColor(engine::Color color);

 private:
  void Set(bool byProperty);

  Ref<ZoomControlButtonUi> propertyButton_, reinforceButton_;
  std::function<void()> changed_;
  bool byProperty_ = true;
};
