/*
 * Fills up a deck with recommended cards and judges whether a recommended deck beats the one the
 * player has. Both kinds use the places of kDeckElements, with -1 for an open one. The comparison
 * builds a unit for each card from its level, grade and magic stone and adds up the attack of both
 * decks.
 */
#include "game/screens/collection/recommended_deck.h"

#include <algorithm>

#include "game/data/card_rules.h"
#include "game/data/user_data.h"

namespace {

CardUnit MakeUnit(const CardData& card, CardGrade grade, CardType element) {
  const MagicStoneData* stone = Me().GetMagicStoneData(card.magicStoneNo);
  return CardUnit(Me().GetOriginalTotalCost(), card.cardNo, Util::ToCardLevel(card.exp), grade, element,
                  stone ? stone->grade : MagicStoneRankType::kNone, card.GetCardCount(grade));
}

bool IsFull(const CardSlotData& deck) {
  return std::count(deck.cardNos.begin(), deck.cardNos.end(), -1) == 0;
}

}  // namespace

std::optional<CardSlotData> RecommendDeck(const CardSlotData& given) {
  CardSlotData deck = given;
  // These names refer to the places in the copy, so what the call writes lands in deck, and the
  // caller's own deck stays as it was.
  auto& [fire, water, light] = deck.cardNos;
  auto& [fireGrade, waterGrade, lightGrade] = deck.grades;
  Me().GetRecommendCardSet(fire, fireGrade, water, waterGrade, light, lightGrade);
  return IsFull(deck) ? std::optional(deck) : std::nullopt;
}

CardSlotData GetOwnDeck() {
  CardSlotData deck;
  for (size_t i = 0; i < deck.cardNos.size(); ++i) {
    deck.cardNos[i] = Me().GetCardNoFromDeck(kDeckElements[i]);
    deck.grades[i] = Me().GetCardGradeFromDeck(kDeckElements[i]);
  }
  return deck;
}

bool IsBetterThanOwnDeck(const CardSlotData& recommended) {
  const CardSlotData own = GetOwnDeck();
  // Against a deck with a gap, or one that costs more than allowed, the recommendation wins
  // without any comparison.
  if (!IsFull(own) || Me().GetEquippedCost() > Me().GetTotalCost()) return true;
  int attack = 0, cost = 0, ownAttack = 0;
  for (size_t i = 0; i < own.cardNos.size(); ++i) {
    const CardData* card = Me().FindCardData(recommended.cardNos[i]);
    // A recommended card that he doesn't have drops its place from both sums, as the own card is
    // only counted further down.
    if (!card) continue;
    const CardUnit unit = MakeUnit(*card, recommended.grades[i], kDeckElements[i]);
    attack += unit.attackPower;
    cost += unit.cost;
    if (const CardData* present = Me().FindCardData(own.cardNos[i])) {
      ownAttack += MakeUnit(*present, own.grades[i], kDeckElements[i]).attackPower;
    }
  }
  // The bonus needs the cost to meet the total exactly. If the level-up for it is 2, attack rises
  // by 6.
  if (cost == Me().GetOriginalTotalCost()) attack += 3 * Me().GetLevelUpByCost(cost);
  // Equal attack keeps the deck he has.
  return attack > ownAttack;
}
