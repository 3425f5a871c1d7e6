#pragma once

#include "game/screens/collection/spare_card_list_ui.h"

// The spirits of which two can become one.
class OwnCardListUi : public SpareCardListUi {
 public:
  OwnCardListUi();

 private:
  void ShowCardList(CardGrade grade, CardListSortTypeInSynthesis order, int leftCardNo, int rightCardNo);
  void UpdateCardCountList(int leftCardNo, int rightCardNo);
};
