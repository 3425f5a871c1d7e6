/*
 * Tells whether a promotion would make the player's deck too expensive and, if so, whether he
 * could still have another. The first question compares the rise in cost with what he may spend.
 * Only when that is exceeded does the second look for a cheaper card that shares an element, and
 * failing that for the cheapest deck from his other cards.
 */
#include "game/screens/collection/promotion_cost.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "game/data/card_rules.h"
#include "game/data/user_data.h"

namespace {

// Without a copy there is nothing to put into a deck.
std::vector<const CardData*> GetOtherCards(const CardData& promoted) {
  std::vector<const CardData*> cards = Me().GetCardDataList(-1);
  std::erase_if(cards, [&](const CardData* card) {
    return card->cardNo == promoted.cardNo || Util::GetCardTotalCount(card) == 0;
  });
  return cards;
}

bool SharesElement(const CardData& a, const CardData& b) {
  // A card can have several elements; one in common is enough.
  return std::any_of(std::begin(kDeckElements), std::end(kDeckElements), [&](CardType element) {
    return HasElement(a.type, element) && HasElement(b.type, element);
  });
}

}  // namespace

int CardDataSet::GetTotalCost() const {
  // One empty place makes the whole set cost kNoDeck. The check also keeps null pointers out of
  // the sum below.
  if (std::count(cards.begin(), cards.end(), nullptr) > 0) return kNoDeck;
  return std::accumulate(cards.begin(), cards.end(), 0,
                         [](int cost, const CardData* card) { return cost + Util::GetCardCost(card); });
}

bool IsDeckTooExpensiveAfterPromotion(const CardData& card, CardGrade grade) {
  if (!card.IsInDeck() || Me().GetCardGradeFromDeck(card.GetDeckType()) != grade) return false;
  // If three copies are needed and he has four, one stays behind for the deck and nothing changes.
  // With exactly three the deck's card goes too, and the cost has to be looked at.
  if (card.GetCardCount(grade) > Util::GetNeedPromotionResource(card.cardNo, grade).first) return false;
  const int rise =
      Util::GetCardCostByGrade(card.cardNo, grade + 1) - Util::GetCardCostByGrade(card.cardNo, grade);
  // With 29 in use, a limit of 30 and a rise of 2, the deck comes to 31 and is too expensive.
  // Reaching the limit exactly is still allowed.
  return Me().GetEquippedCost() + rise > Me().GetTotalCost();
}

bool IsEnoughCostAfterPromotion(const CardData& card, CardGrade grade) {
  if (!IsDeckTooExpensiveAfterPromotion(card, grade)) return true;
  const int cost = Util::GetCardCostByGrade(card.cardNo, grade + 1);
  const std::vector<const CardData*> others = GetOtherCards(card);
  const bool hasSubstitute = std::any_of(others.begin(), others.end(), [&](const CardData* other) {
    return SharesElement(card, *other) && !other->IsInDeck() && Util::GetCardCost(other) < cost;
  });
  // If no full deck can be made, the set costs kNoDeck, which is above any limit below 100000, so
  // the answer is no.
  return hasSubstitute || FindMinimumCostCardSet(card).GetTotalCost() <= Me().GetTotalCost();
}

// Who takes the first place may be missed in another, so each order is tried.
CardDataSet FindMinimumCostCardSet(const CardData& promoted) {
  const std::vector<const CardData*> cards = GetOtherCards(promoted);
  CardDataSet best;
  // The order must start sorted, because next_permutation stops after the last arrangement and
  // would otherwise miss some of the six.
  std::array<int, 3> order = {0, 1, 2};
  do {
    CardDataSet set;
    for (int slot : order) {
      for (const CardData* card : cards) {
        if (!HasElement(card->type, kDeckElements[slot])) continue;
        // A card with two elements may fill only one place. Say a fire and water card costs 3, a
        // fire card 4 and a water card 9: with fire first the two places cost 3 + 9 = 12, with
        // water first 3 + 4 = 7.
        if (std::count(set.cards.begin(), set.cards.end(), card) > 0) continue;
        const CardData*& chosen = set.cards[slot];
        if (!chosen || Util::GetCardCost(card) < Util::GetCardCost(chosen)) chosen = card;
      }
    }
    // An empty best costs kNoDeck, so the first full set below that replaces it and a set with a
    // gap never does. Among equals the earlier one stays.
    if (set.GetTotalCost() < best.GetTotalCost()) best = set;
  } while (std::next_permutation(order.begin(), order.end()));
  return best;
}
