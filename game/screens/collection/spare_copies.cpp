/*
 * Works out how many copies of a card can be given away at a grade, and whether a grade has any
 * such card.
 */
#include "game/screens/collection/spare_copies.h"

#include <algorithm>

#include "game/data/user_data.h"

int CountSpareCopies(const CardData& card, CardGrade grade) {
  // The deck holds back a copy only at the grade it uses: 3 copies leave 2 at that grade, but 3 at
  // another.
  const bool isInDeck = card.IsInDeck() && Me().GetCardGradeFromDeck(card.GetDeckType()) == grade;
  return card.GetCardCount(grade) - (isInDeck ? 1 : 0);
}

bool HasSpareCopies(CardGrade grade) {
  const std::vector<const CardData*> cards = Me().GetCardDataList(grade);
  return std::any_of(cards.begin(), cards.end(),
                     [grade](const CardData* card) { return CountSpareCopies(*card, grade) > 0; });
}
