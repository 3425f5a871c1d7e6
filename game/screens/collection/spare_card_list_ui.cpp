/*
 * Lists the spirits of one grade with copies to spare, behind a first tile that stands for nobody.
 * Fill sorts and builds the tiles and remembers the grade; UpdateCounts then adjusts numbers and
 * brightness on those same tiles, so Fill has to come first. Taps go to the callback, and holding
 * a tile opens the card's information.
 */
#include "game/screens/collection/spare_card_list_ui.h"

#include <algorithm>
#include <tuple>

#include "game/data/user_data.h"
#include "game/screens/collection/own_card_info.h"
#include "game/screens/collection/spare_copies.h"

void SpareCardListUi::Fill(CardGrade grade, CardListSortTypeInSynthesis order, bool showStars) {
  grade_ = grade;
  std::vector<const CardData*> cards = Me().GetCardDataList(grade);
  // The smallest place comes first. Negating the count turns the order round: 5 and 2 copies
  // become -5 and -2, so 5 leads. Equal values fall back on sortIndex. The count includes a copy
  // in the deck.
  const auto getPlace = [grade, order](const CardData* card) {
    const int count = card->GetCardCount(grade);
    const int first = order == CardListSortTypeInSynthesis::kByElement     ? static_cast<int>(card->type)
                      : order == CardListSortTypeInSynthesis::kFewestFirst ? count
                                                                           : -count;
    return std::tuple(first, card->sortIndex);
  };
  std::stable_sort(cards.begin(), cards.end(),
                   [&](const CardData* a, const CardData* b) { return getPlace(a) < getPlace(b); });

  grid_.Clear();
  // The tile for nobody is added before the cards and carries no card, which is why the other
  // methods ask for IsExceptMode.
  grid_.Add()->SetExceptMode();
  for (const CardData* card : cards) {
    if (CountSpareCopies(*card, grade) <= 0) continue;
    MiddleCardButtonUi* tile = grid_.Add();
    tile->SetEmptyMode(false);
    tile->SetCardData(card->id, grade, showStars);
  }
  grid_.ResetPosition();
}

void SpareCardListUi::UpdateCounts(const std::vector<int>& chosenNos, int needed) {
  for (const auto& tile : grid_.GetTiles()) {
    const CardData* card = tile->IsExceptMode() ? nullptr : Me().FindCardData(tile->GetCardId());
    if (!card) continue;
    const int chosen = static_cast<int>(std::count(chosenNos.begin(), chosenNos.end(), card->cardNo));
    // With 3 spare copies and the number chosen twice, 1 is left; if 2 are needed, the tile goes
    // dark and can't be touched. The number shown never falls below 0.
    const int count = CountSpareCopies(*card, grade_) - chosen;
    tile->SetCardCountVisible(true, std::max(count, 0));
    tile->SetColor(count >= needed ? ColorType::kNormal : ColorType::kDark);
    tile->SetTouchEnabled(count >= needed);
  }
}

void SpareCardListUi::OnTapped(MiddleCardButtonUi* tile) {
  // The tile for nobody is passed on too, so the receiver has to tell it apart.
  if (callback_) callback_(tile);
}

void SpareCardListUi::OnHeld(MiddleCardButtonUi* tile) {
  if (!tile->IsExceptMode()) OpenOwnCardInfo(tile->GetCardId(), grade_);
}
