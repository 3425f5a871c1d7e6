/*
 * Gathers the returning friends, sorts them, and sends an invite to the one whose button was
 * clicked. ShowList starts it on command: the data is filled first, then rows are made from it by
 * index. A click only remembers the friend and asks the player; his yes comes back as a command
 * that sends the request, and a further command refreshes the rows once the invite is out.
 */
#include "game/screens/social/popup_return_user_invite_list_ui.h"

#include <algorithm>
#include <map>
#include <utility>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/morvane_context.h"
#include "game/screens/social/popup_return_user_invite_btn_ui.h"
#include "game/ui/ui_command_type.h"

PopupReturnUserInviteListUi::PopupReturnUserInviteListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/Common/return_user_invite_btn.ccbi", {528, 110});
  using Self = PopupReturnUserInviteListUi;
  Hear(UiCommandType::kFillReturnUserInviteList, this, &Self::ShowList);
  Hear(UiCommandType::kSendReturnUserInvite, this, &Self::OnConfirmed);
  Hear(UiCommandType::kReturnUserInviteSent, this, &Self::OnSent);
}

void PopupReturnUserInviteListUi::ShowList() {
  ClearList();
  FillDataList();
  // The count is taken from friends_, and AddButton reads friends_ by index, so the data has to be
  // complete before this call.
  UpdateList(this, static_cast<int>(friends_.size()));
  ResetPosition();
}

// From the top: those who were never invited to the game or long ago, then the others, each by name.
void PopupReturnUserInviteListUi::FillDataList() {
  friends_.clear();
  std::map<std::string, bool> canInvite;  // asked once: the time goes on
  for (const auto& [id, data] : MorvaneContext::Get()->GetZaftonGameFriendDataList()) {
    if (!Me().IsReturningUser(data.f_userkey)) continue;
    friends_.push_back(data);
    canInvite[data.f_userkey] = Me().CanSendInviteMessage(data.f_userkey);
  }
  // Sorted upside down, as the last one stands at the top. If A and B can be invited and C can't,
  // the order here is C, B, A, and the player reads A, B, C.
  std::stable_sort(friends_.begin(), friends_.end(), [&canInvite](const auto& a, const auto& b) {
    const bool canA = canInvite[a.f_userkey], canB = canInvite[b.f_userkey];
    return canA != canB ? canB : a.nickname > b.nickname;
  });
}

void PopupReturnUserInviteListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<PopupReturnUserInviteBtnUi*>(AddRow(y));
  if (!row) return;
  row->SetZaftonFriendData(friends_[index]);
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
  // The row keeps a pointer to this list in its callback, so it must not outlive the list.
  row->SetCallbackFunc([this](const std::string& userId) { SendReturnUserInviteBtnSelector(userId); });
}

void PopupReturnUserInviteListUi::SendReturnUserInviteBtnSelector(const std::string& userId) {
  // The command behind the yes button carries no user id, so the friend is kept here until
  // OnConfirmed reads it. Another click before that replaces him.
  inviteTarget_ = userId;
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox,
                ClientDb::GetCaption("send_return_user_invite_title"),
                Util::FormatText(ClientDb::GetCaption("send_return_user_invite_content"),
                                 {LobbyContext::GetUserData(userId)->GetNickName()}),
                UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, UiCommandType::kSendReturnUserInvite,
                MessageBoxBtnType::kYes);
}

void PopupReturnUserInviteListUi::OnConfirmed() {
  ServerCommunicator::Get()->RequestSendKakaoForReturnInvite(inviteTarget_);
}

void PopupReturnUserInviteListUi::OnSent() {
  // Only the buttons and waiting times are renewed. The rows aren't built or sorted again, so the
  // invited friend keeps his place until the next ShowList.
  for (const auto& item : items_) dynamic_cast<PopupReturnUserInviteBtnUi&>(*item).CheckInviteModeState();
}
