#include "game/screens/collection/spare_copies.h"

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

int CountSpareCopies(const CardData& card, CardGrade grade) {
  const bool isInDeck = card.IsInDeck() && Me().GetCardGradeFromDeck(card.GetDeckType()) == grade;
  return card.GetCardCount(grade) - (isInDeck ? 1 : 0);
}
