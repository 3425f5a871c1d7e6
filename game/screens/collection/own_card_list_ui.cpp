/*
 * Listens for two commands: one fills the list by grade and order, the other only renews the
 * counts for the cards in the two places. Filling ends with the same renewal, so both ways count
 * alike.
 */
#include "game/screens/collection/own_card_list_ui.h"

#include "game/ui/ui_command_type.h"

OwnCardListUi::OwnCardListUi() {
  Hear(UiCommandType::kFillCardSynthesisList, this, &OwnCardListUi::ShowCardList);
  Hear(UiCommandType::kRefreshCardSynthesisList, this, &OwnCardListUi::UpdateCardCountList);
}

void OwnCardListUi::ShowCardList(CardGrade grade, CardListSortTypeInSynthesis order, int leftCardNo,
                                 int rightCardNo) {
  Fill(grade, order, false);
  UpdateCardCountList(leftCardNo, rightCardNo);
}

void OwnCardListUi::UpdateCardCountList(int leftCardNo, int rightCardNo) {
  UpdateCounts({leftCardNo, rightCardNo}, 1);
}
