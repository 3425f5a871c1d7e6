/*
 * Shows the player's friends in order of rank and lets him ask to end a friendship. Show fills the
 * list from the data at hand and then requests an update, so the page is not empty while the
 * server answers; the answer fills it a second time. Ending a friendship is left to UiManager,
 * which gets the id from the row.
 */
#include "game/screens/social/friend_list_page_ui.h"

#include <algorithm>
#include <tuple>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

// The highest rank last, and of equal ones who has flown last.
std::vector<std::string> GetFriends() {
  std::vector<std::tuple<int, int, std::string>> friends;
  for (const std::string& id : Me().GetFriendUserIdList()) {
    const UserData& player = *LobbyContext::GetUserData(id);
    friends.emplace_back(player.GetRank(), player.GetLastPlayTime(), id);
  }
  // Tuples compare from left to right: rank, last play time, then id. So (5, 200, "a"), (3, 900,
  // "c") and (5, 100, "b") become c, b, a. The id settles full ties.
  std::sort(friends.begin(), friends.end());
  std::vector<std::string> ids;
  for (const auto& each : friends) ids.push_back(std::get<2>(each));
  return ids;
}

}  // namespace

void FriendListPageUi::Bind(LayoutBinder& layout) {
  using Self = FriendListPageUi;
  layout.Bind("list_scrollview_conn", view_);
  layout.Bind("friend_count_label_conn", count_);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Hear(UiCommandType::kFriendListReceived, this, &Self::OnFriendsReceived);
  layout.Hear(UiCommandType::kFillFriendList, this, &Self::FillList);
}

void FriendListPageUi::OnNodesLoaded() {
  list_ = PlayerListUi::AddToPage(this, view_.get(), [](FriendListButtonUi* row) {
    row->SetButtonMode(FriendListButtonUi::kFriends);
    row->SetCallBackFuncListMode([](const std::string& id) { UiManager::Get()->AskBreakFriendship(id); });
  });
  Hide();
}

void FriendListPageUi::Show() {
  BaseUi::Show();
  FillList();
  ServerCommunicator::Get()->RequestUpdateFriendList();
}

void FriendListPageUi::OnFriendsReceived() {
  // The answer may come after the page was left. Nothing is lost by ignoring it, as Show fills the
  // list anyway.
  if (IsVisible()) FillList();
}

void FriendListPageUi::FillList() {
  list_->Show(GetFriends());
  count_->SetCaption(GetFriendCountText());
}

void FriendListPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
