/*
 * Remembers which of two orders is in force and hands out the player's spirits sorted by it. It
 * keeps no list itself: after a press the page is called back and has to ask for the spirits
 * again.
 */
#include "game/screens/collection/card_order.h"

#include <algorithm>

#include "game/data/user_data.h"

void CardOrder::Bind(LayoutBinder& layout, const Names& names, std::function<void()> changed) {
  changed_ = std::move(changed);
  layout.Bind(names.byPropertyButton, propertyButton_);
  layout.Bind(names.byReinforceButton, reinforceButton_);
  layout.Handle(names.byPropertySelector, [this](engine::Object*, unsigned) {
    // The order must change before the callback runs, since the page sorts by it in there.
    Set(false);
    changed_();
  });
  layout.Handle(names.byReinforceSelector, [this](engine::Object*, unsigned) {
    Set(true);
    changed_();
  });
}

void CardOrder::Set(bool byProperty) {
  byProperty_ = byProperty;
  propertyButton_->SetVisible(byProperty);
  reinforceButton_->SetVisible(!byProperty);
}

std::vector<const CardData*> CardOrder::GetOwnCards() const {
  std::vector<const CardData*> cards = Me().GetCardDataList(-1);
  // Stable, so spirits that compare as equal keep the order in which the user data lists them.
  std::stable_sort(cards.begin(), cards.end(),
                   byProperty_ ? CardData::CompareByProperty : CardData::CompareByReinforce);
  return cards;
}

void CardOrder::SetButtonColor(engine::Color color) {
  propertyButton_->SetColor(color);
  reinforceButton_->SetColor(color);
}
