/*
 * Lets the player put two spirits into the left and right place and start their synthesis. The
 * numbers in cardNos_ are the state that the rest follows, with -1 for an empty place: the start
 * button, the list and the request read them. After each change the button is set again and the
 * list is told the new pair. Starting goes through the message box, which sends the request; the
 * reply comes back to OnStartReplied.
 */
#include "game/screens/collection/card_synthesis_ui.h"

#include "game/app/util_language.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/screens/collection/spare_copies.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

void CardSynthesisUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_title_card_synthesis", title_);
  layout.Bind("btn_left_big_card", slots_[kLeft]);
  layout.Bind("btn_right_big_card", slots_[kRight]);
  layout.Bind("btn_card_synthesis", start_);
  layout.Bind("btn_sort_by_property", sortButtons_[0]);
  layout.Bind("btn_sort_by_count_ascending_order", sortButtons_[1]);
  layout.Bind("btn_sort_by_count_descending_order", sortButtons_[2]);
  layout.Bind("scroll_view_card_list", cardView_);
  layout.Bind("nobody_to_spare", nobody_);
  layout.Bind("nobody_to_spare_label", nobodyLabel_);

  using Self = CardSynthesisUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("CardSynthesisBtnSelector", this, &Self::CardSynthesisBtnSelector);
  layout.Handle("SortByPropertyBtnSelector", this, &Self::SortByPropertyBtnSelector);
  layout.Handle("SortByCountAscendingOrderBtnSelector", this, &Self::SortByCountAscendingOrderBtnSelector);
  layout.Handle("SortByCountDescendingOrderBtnSelector", this, &Self::SortByCountDescendingOrderBtnSelector);
  layout.Handle("SynthesisFormulaBtnSelector", this, &Self::SynthesisFormulaBtnSelector);
  layout.Hear(UiCommandType::kShowCardSynthesis, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kStartCardSynthesisReplied, this, &Self::OnStartReplied);
}

void CardSynthesisUi::OnNodesLoaded() {
  for (Slot slot : {kLeft, kRight}) {
    // The slot is captured by value, so each button keeps its own place after the loop has ended.
    slots_[slot]->SetCallbackFunc([this, slot](engine::Object*, unsigned event) {
      if (event == engine::kTouchUpInside) SetSelectionBigCardSlot(slot);
    });
  }
  const Ref<OwnCardListUi> list = GetListIn<OwnCardListUi>(cardView_.get());
  list->SetCallbackFunc([this](MiddleCardButtonUi* tile) { OwnCardBtnSelector(tile); });
  ScrollBarUi::AddToPage(this, cardView_.get());
  nobodyLabel_->SetCaption(ClientDb::GetCaption("nobody_to_spare"));
}

// Comes when the page is shown already.
void CardSynthesisUi::OnOpened(CardGrade grade, RuneDataType runeType, RuneDataRankType runeRank, int price) {
  grade_ = grade;
  price_ = {AssetType::kRune, price, runeType, runeRank};
  SetTitleCardSynthesis();
  // Both places are emptied before the button and the list are set up, since these read cardNos_
  // and would otherwise still see the spirits of the last visit.
  for (Slot slot : {kLeft, kRight}) HideBigCard(slot);
  SetSelectionBigCardSlot(kLeft);
  SetCardSynthesisButtonEnable();
  ShowOwnCardList(CardListSortTypeInSynthesis::kByElement);
  nobody_->SetVisible(!HasSpareCopies(grade_));
}

void CardSynthesisUi::SetTitleCardSynthesis() {
  // Grades other than 2 and 3 get the title content_title_30.
  const char* name = grade_ == 2 ? "content_title_31" : grade_ == 3 ? "content_title_32" : "content_title_30";
  ShowPicture(title_, Util::ConvertResourcePathByLanguageOpt(std::string("Graphics/Lobby/UI/Image/kor/") +
                                                             name + ".png"));
}

void CardSynthesisUi::ShowOwnCardList(CardListSortTypeInSynthesis order) {
  PostUiCommand(UiCommandType::kFillCardSynthesisList, grade_, order, cardNos_[kLeft], cardNos_[kRight]);
  for (size_t i = 0; i < sortButtons_.size(); ++i) {
    // Shows only the button of the current order. The order's enum value is used as the index, so
    // sortButtons_ must be bound in the order of that enum.
    sortButtons_[i]->SetVisible(static_cast<int>(i) == static_cast<int>(order));
  }
}

void CardSynthesisUi::SetCardSynthesisButtonEnable() {
  // Both places must be filled. Colour and touch are set together, so a grey button can't be
  // pressed.
  const bool isReady = cardNos_[kLeft] != -1 && cardNos_[kRight] != -1;
  start_->SetColor(isReady ? engine::Color{255, 255, 255} : engine::Color{100, 100, 100});
  start_->SetTouchEnabled(isReady);
}

// -- The two places

void CardSynthesisUi::SetSelectionBigCardSlot(Slot slot) {
  selected_ = slot;
  for (Slot each : {kLeft, kRight}) slots_[each]->SetCardSelectionVisible(each == slot);
}

// Undoes what HideBigCard set for an empty place, such as the question mark and the empty
// background, so a change in one of them usually needs its counterpart in the other.
void CardSynthesisUi::ShowBigCard(Slot slot, const CardData& card) {
  cardNos_[slot] = card.cardNo;
  CardBigButtonUi& view = *slots_[slot];
  view.SetCardImgae(card.cardNo, grade_);
  view.SetBorderImageVisible(true);
  view.SetSlotProperty(card.type, false);
  view.SetCardGradeVisible(true, grade_);
  view.SetMagicStoneIconImage(card.magicStoneNo);
  view.SetQuestionMarkVisible(false);
  view.SetEmptyBGImageVisible(false);
}

void CardSynthesisUi::HideBigCard(Slot slot) {
  cardNos_[slot] = -1;
  CardBigButtonUi& view = *slots_[slot];
  view.SetEmptyMode(true);
  view.SetLevelInfoImageVisible(false);
  view.SetBorderImageVisible(false);
  view.SetSlotProperty(CardType::kNone, false);
  view.SetQuestionMarkVisible(true);
  view.SetEmptyBGImageVisible(true);
}

void CardSynthesisUi::OwnCardBtnSelector(MiddleCardButtonUi* tile) {
  // Such a tile takes the spirit out of the selected place, which stays selected for the next
  // choice.
  if (tile->IsExceptMode()) {
    HideBigCard(selected_);
    SetSelectionBigCardSlot(selected_);
  } else {
    const CardData* card = Me().FindCardData(tile->GetCardId());
    // Only the selected place is compared, so this check lets the same spirit stand in both
    // places. Tapping the one that is already here changes nothing.
    if (!card || card->cardNo == cardNos_[selected_]) return;
    ShowBigCard(selected_, *card);
    // Moves on to the place that is still empty. With left just filled and right at -1, right is
    // selected; once both are filled the selection stays, and the next tap replaces the spirit
    // there.
    for (Slot slot : {kRight, kLeft}) {
      if (cardNos_[slot] == -1) SetSelectionBigCardSlot(slot);
    }
  }
  SetCardSynthesisButtonEnable();
  PostUiCommand(UiCommandType::kRefreshCardSynthesisList, cardNos_[kLeft], cardNos_[kRight]);
}

// -- Starting

void CardSynthesisUi::CardSynthesisBtnSelector() {
  // The same test as for the button's look, so that no -1 can reach the message box.
  if (cardNos_[kLeft] == -1 || cardNos_[kRight] == -1) return;
  PostUiCommand(UiCommandType::kShowCardSynthesisMessageBox, cardNos_[kLeft], cardNos_[kRight], grade_,
                price_.runeType, price_.runeRank, price_.amount);
}

void CardSynthesisUi::OnStartReplied(bool success) {
  if (!IsVisible()) return;
  // The box is closed on failure too. The page then stays open with both spirits in place, and the
  // player can try again.
  PostUiCommand(UiCommandType::kHideCardSynthesisMessageBox);
  if (!success) return;
  // Posted while cardNos_ still holds the pair and before going back, so that the page of the
  // three places can set its alarm and forget the spent spirits.
  PostUiCommand(UiCommandType::kCardSynthesisStarted, grade_, cardNos_[kLeft], cardNos_[kRight]);
  UiManager::Get()->BackToBeforeUi();
}

void CardSynthesisUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void CardSynthesisUi::SynthesisFormulaBtnSelector() {
  PostUiCommand(UiCommandType::kShowSynthesisFormulaBook, SynthesisType::kCard);
}
