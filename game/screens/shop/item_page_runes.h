#pragma once

#include <array>
#include <map>

#include "game/screens/shop/item_button_ui.h"
#include "game/screens/shop/rune_counts.h"

// What runes buy: lures for bosses, scrolls for the black market, and higher limits for spirits, rank and
// friends. Some can be bought only once in a while.
class ItemPageRunes {
 public:
  void Bind(LayoutBinder& layout);
  void Init();

  void Update();  // from the player's data
  void Select(int place);
  void SelectAgain() { Select(place_); }
  int GetSelected() const { return selected_; }  // the item

  void Buy();
  void Use();

  // -- What came of it
  void TellLimitRaised();  // if the item just bought raises one
  void TellBossCalled();
  void TellMarketOpened();

 private:
  void ShowPrice();
  void ShowCoolTime(int seconds);
  int GetCoolTime() const;
  ItemCategory GetCategory() const;
  void TryRaiseRank();
  void CallBoss();

  std::map<int, int> shelf_;  // items by their places
  int place_ = 1, selected_ = 0;
  RuneCounts owned_;

  std::array<Ref<ItemButtonUi>, 5> items_;
  Ref<ItemButtonUi> preview_;
  Ref<engine::TextLabel> name_, description_, coolTime_;
  std::array<Ref<engine::BitmapLabel>, 2> prices_;
  std::array<Ref<engine::Sprite>, 2> kinds_;
  Ref<ZoomControlButtonUi> buy_, use_;
  Ref<engine::Sprite> buyDisabled_;
};
