/*
 * Leads from the friends menu to its pages and shows how many friendship requests are waiting. Two
 * pages open at once on a press; the page of received requests opens when its list has arrived
 * from the server. The ranking goes through a command that FriendPageMainUiProxy handles, so that
 * other screens can open it the same way.
 */
#include "game/screens/social/friend_page_main_ui.h"

#include "game/app/util_text.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void FriendPageMainUi::Bind(LayoutBinder& layout) {
  using Self = FriendPageMainUi;
  layout.Bind("candidate_friends_count_label", count_);
  layout.Bind("candidate_friends_count_bg_image", countGround_);
  layout.Handle("KakaoMenuBtnSelector", this, &Self::KakaoMenuBtnSelector);
  layout.Handle("InGameFriendBtnSelector", this, &Self::InGameFriendBtnSelector);
  layout.Handle("FriendRequestMenuBtnSelector", this, &Self::FriendRequestMenuBtnSelector);
  layout.Handle("FindFriendMenuBtnSelector", this, &Self::FindFriendMenuBtnSelector);
  layout.HandleOptional("ExitBtnSelector", this, &Self::ExitBtnSelector);  // it is a page of the menu bar
  layout.Hear(UiCommandType::kFriendshipRequestListReceived, this, &Self::OnRequestsReceived);
  layout.Hear(UiCommandType::kFriendshipRequestListChanged, this, &Self::SetCandidateFriendsCount);
}

void FriendPageMainUi::Show() {
  BaseUi::Show();
  SetCandidateFriendsCount();
}

void FriendPageMainUi::SetCandidateFriendsCount() {
  const int count = static_cast<int>(Me().GetFriendshipRequestUserIdList().size());
  // The number and its background appear together. With 3 requests both are shown; with none both
  // are hidden, so the "0" set below is not seen.
  count_->SetVisible(count > 0);
  countGround_->SetVisible(count > 0);
  count_->SetCaption(Util::Int2Str(count));
}

void FriendPageMainUi::OnRequestsReceived() {
  // The press on the button has only sent the request. Opening the page here means that it fills
  // itself from the list just received.
  UiManager::Get()->SetActiveUi(UiId::kFriendRecvInvitePageUi);
}

void FriendPageMainUi::KakaoMenuBtnSelector() {
  // The second command is handed to the proxy, which posts it once the ranking page has been made
  // active.
  PostUiCommand(UiCommandType::kOpenPlatformFriendRanking, UiCommandType::kShowPlatformFriendRanking);
}

void FriendPageMainUi::InGameFriendBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kFriendListPageUi);
}

void FriendPageMainUi::FriendRequestMenuBtnSelector() {
  ServerCommunicator::Get()->RequestFriendshipRequestList();
}

void FriendPageMainUi::FindFriendMenuBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kFriendFindFriendPageUi);
}

void FriendPageMainUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void FriendPageMainUiProxy::Prepare() {
  Hear(UiCommandType::kOpenPlatformFriendRanking, this, &FriendPageMainUiProxy::OpenRanking);
}

void FriendPageMainUiProxy::OpenRanking(UiCommandType next) {
  // The page is activated before the next command goes out, so that the command finds it already
  // open. The caller decides what that command is.
  UiManager::Get()->SetActiveUi(UiId::kFriendKakaoPageUi);
  PostUiCommand(next);
}
