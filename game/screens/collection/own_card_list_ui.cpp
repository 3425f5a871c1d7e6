#include "game/screens/collection/own_card_list_ui.h"

#include <algorithm>
#include <tuple>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/collection/own_card_info.h"
#include "game/screens/collection/spare_copies.h"

OwnCardListUi::OwnCardListUi() {
  Hear(UiCommandType::kFillCardSynthesisList, this, &OwnCardListUi::ShowCardList);
  Hear(UiCommandType::kRefreshCardSynthesisList, this, &OwnCardListUi::UpdateCardCountList);
}

void OwnCardListUi::ShowCardList(CardGrade grade, CardListSortTypeInSynthesis order, int leftCardNo,
                                 int rightCardNo) {
  grade_ = grade;
  std::vector<const CardData*> cards = Me().GetCardDataList(grade);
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
  grid_.Add()->SetExceptMode();
  for (const CardData* card : cards) {
    if (CountSpareCopies(*card, grade) <= 0) continue;
    MiddleCardButtonUi* tile = grid_.Add();
    tile->SetEmptyMode(false);
    tile->SetCardData(card->id, grade, false);
  }
  UpdateCardCountList(leftCardNo, rightCardNo);
  grid_.ResetPosition();
}

void OwnCardListUi::UpdateCardCountList(int leftCardNo, int rightCardNo) {
  for (const auto& tile : grid_.GetTiles()) {
    const CardData* card = tile->IsExceptMode() ? nullptr : Me().FindCardData(tile->GetCardId());
    if (!card) continue;
    const int chosen = (card->cardNo == leftCardNo ? 1 : 0) + (card->cardNo == rightCardNo ? 1 : 0);
    const int count = CountSpareCopies(*card, grade_) - chosen;
    tile->SetCardCountVisible(true, std::max(count, 0));
    tile->SetColor(count > 0 ? ColorType::kNormal : ColorType::kDark);
    tile->SetTouchEnabled(count > 0);
  }
}

void OwnCardListUi::OnTapped(MiddleCardButtonUi* tile) {
  if (callback_) callback_(tile);
}

void OwnCardListUi::OnHeld(MiddleCardButtonUi* tile) {
  if (!tile->IsExceptMode()) OpenOwnCardInfo(tile->GetCardId(), grade_);
}
