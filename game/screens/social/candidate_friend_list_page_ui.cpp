/*
 * Shows the players whom the server proposes and sends friendship requests to them. A press on a
 * row stores the id in target_ and posts a command that asks first; when the request is reported
 * as sent, target_ joins asked_ and the list is refreshed with that row's button disabled. A new
 * list from the server starts with nobody asked.
 */
#include "game/screens/social/candidate_friend_list_page_ui.h"

#include "game/data/lobby_const.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void CandidateFriendListPageUi::Bind(LayoutBinder& layout) {
  using Self = CandidateFriendListPageUi;
  layout.Bind("list_scrollview_conn", view_);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Hear(UiCommandType::kRequestFriendCandidateList, this, &Self::RequestCandidates);
  layout.Hear(UiCommandType::kFriendCandidateListReceived, this, &Self::OnCandidatesReceived);
  layout.Hear(UiCommandType::kFriendshipRequestSent, this, &Self::OnRequestSent);
  layout.Hear(UiCommandType::kFriendshipRequestFailed, this, &Self::OnRequestFailed);
}

void CandidateFriendListPageUi::OnNodesLoaded() {
  list_ = PlayerListUi::AddToPage(this, view_.get(), [this](FriendListButtonUi* row) {
    row->SetButtonMode(FriendListButtonUi::kCandidates);
    // Has to follow SetButtonMode, which enables the button for every candidate. The row must
    // already know its player, since the id is read from it.
    row->SetRequestBtnEnable(!asked_.contains(row->GetFriendId()));
    row->SetCallBackFuncFindFriendMode([this](const std::string& id) { RequestFriendBtnSelector(id); });
  });
  Hide();
}

// The server proposes others each time; who looked at somebody's spirit still finds him.
void CandidateFriendListPageUi::Show() {
  BaseUi::Show();
  if (!UiManager::Get()->IsComingBack()) RequestCandidates();
}

void CandidateFriendListPageUi::RequestCandidates() {
  ServerCommunicator::Get()->RequestFriendCandidateList(LobbyConst::Get().friend_candidate_list_count,
                                                        CandidateFriendRequestType::kFriendPage);
}

void CandidateFriendListPageUi::OnCandidatesReceived(const DataStream& ids) {
  std::vector<std::string> candidates;
  // The stream holds the count first and then that many ids. A count of 0 gives an empty list.
  for (int count = ids.Take<int>(); count > 0; --count) candidates.push_back(ids.Take<std::string>());
  // Cleared before the list is shown, so that the new rows are not checked against the players
  // asked from the old one.
  asked_.clear();
  list_->Show(std::move(candidates));
}

void CandidateFriendListPageUi::OnRequestSent() {
  asked_.insert(target_);
  list_->Refresh();
}

void CandidateFriendListPageUi::RequestFriendBtnSelector(const std::string& userId) {
  // Kept here because the report that the request was sent brings no id with it.
  target_ = userId;
  PostUiCommand(UiCommandType::kAskSendFriendshipRequest, userId, UiCommandType::kCloseOnly, true);
}

void CandidateFriendListPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
