#pragma once

#include <array>

#include "game/data/data_records.h"

// What a promotion does to the cost of the player's deck.

// A fire, a water and a light card that could be his deck.
struct CardDataSet {
  static constexpr int kNoDeck = 100000;
  int GetTotalCost() const;  // at the lowest grades that he has; kNoDeck when one is missing

  std::array<const CardData*, 3> cards{};
};

// The deck flies with the last copy of this grade, which rises with it, and then costs too much.
bool IsDeckTooExpensiveAfterPromotion(const CardData& card, CardGrade grade);
// Whether the player could still have a deck.
bool IsEnoughCostAfterPromotion(const CardData& card, CardGrade grade);
// The cheapest deck without this card.
CardDataSet FindMinimumCostCardSet(const CardData& promoted);
