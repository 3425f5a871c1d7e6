/*
 * Shows all of the player's spirits in a scrolling list, and leaves it to two derived pages what a
 * tap does: one opens the details, the other the promotion. The list is filled on every showing
 * and emptied once the page has gone. The promotion page may put off its hiding: it first reports
 * the new marks to the server and goes only when the reply arrives.
 */
#include "game/screens/collection/card_page_list_ui.h"

#include <algorithm>
#include <utility>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/own_card_info.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void CardPageListUi::Bind(LayoutBinder& layout) {
  layout.Bind("small_card_list_conn", view_);
  order_.Bind(layout,
              {"align_by_property_btn_conn", "AlignByPropertyBtnSelector", "align_by_reinforce_btn_conn",
               "AlignByReinforceBtnSelector"},
              [this] { SetInventoryList(); });
  layout.Handle("ExitBtnSelector", this, &CardPageListUi::ExitBtnSelector);
}

void CardPageListUi::OnNodesLoaded() {
  list_ = GetListIn<CardSmallBtnListUi>(view_.get());
  list_->SetCallbackFunc([this](MiddleCardButtonUi* tile) { ListButtonSelector(tile); });
  order_.Begin();
  ScrollBarUi::AddToPage(this, view_.get());
  Hide();
}

void CardPageListUi::Show() {
  BaseUi::Show();
  SetInventoryList();
  list_->ResetPosition();
}

// The tiles stay until the animation is over; emptied any earlier, the list would vanish while the
// page is still in sight.
void CardPageListUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  list_->ClearList();
}

void CardPageListUi::SetInventoryList() {
  list_->UpdateList(mode_, order_.GetOwnCards());
}

void CardPageListUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

// -- To look at

void CardPageListListUi::Bind(LayoutBinder& layout) {
  CardPageListUi::Bind(layout);
  layout.Bind("found_label", found_);
}

void CardPageListListUi::Show() {
  CardPageListUi::Show();
  // Test spirits don't count towards the number there is to find.
  const auto all = std::ranges::count_if(ClientDb::GetRows("card"),
                                         [](const DBRow& card) { return !card["is_test"].ToBool(); });
  const int found = static_cast<int>(Me().GetCardDataList(-1).size());
  found_->SetCaption(Util::FormatText(ClientDb::GetCaption("found_spirits"), {found, all}));
}

void CardPageListListUi::ListButtonSelector(MiddleCardButtonUi* tile) {
  OpenOwnCardInfo(tile->GetCardId());
}

// -- To promote

void CardPagePromotionListUi::Bind(LayoutBinder& layout) {
  CardPageListUi::Bind(layout);
  layout.Hear(UiCommandType::kConfirmPromotableCardsReplied, this,
              &CardPagePromotionListUi::OnMarksConfirmed);
}

void CardPagePromotionListUi::ListButtonSelector(MiddleCardButtonUi* tile) {
  PostUiCommand(UiCommandType::kOpenCardPromotion, tile->GetCardId());
}

// With nothing new the page hides in the usual way. Otherwise it stays until OnMarksConfirmed
// finishes the work. A single spirit is reported by its number, several at once with 0: for three
// new ones a single request with 0 goes out.
bool CardPagePromotionListUi::TryHide() {
  std::vector<NewCardData> news;
  Me().GetCardCanBePromotedList(news);
  if (news.empty()) return BaseUi::TryHide();
  isLeaving_ = true;
  ServerCommunicator::Get()->RequestConfirmCardPromotionEnable(news.size() == 1 ? news[0].cardNo : 0);
  return true;
}

// Even when it could not be confirmed: the marks are shown again another time.
void CardPagePromotionListUi::OnMarksConfirmed() {
  // A reply counts only while the page is leaving. Taking the flag down in the same step keeps a
  // second reply from hiding the page again.
  if (!std::exchange(isLeaving_, false)) return;
  Hide();
  UiManager::Get()->NotifyUiHideWorkEnd(true);
}
