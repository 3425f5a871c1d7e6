/*
 * Lists the players who have asked for friendship and sends the answer to the server. A button on
 * a row hands the id and the intended answer to UiManager; when the accept or refuse command is
 * heard, the id is read back from there. The manager thus holds the open question, and this page
 * keeps no copy of it.
 */
#include "game/screens/social/confirm_friendship_request_page_ui.h"

#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void ConfirmFriendshipRequestPageUi::Bind(LayoutBinder& layout) {
  using Self = ConfirmFriendshipRequestPageUi;
  layout.Bind("list_scrollview_conn", view_);
  layout.Bind("friend_count_label_conn", count_);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Hear(UiCommandType::kFillFriendshipRequestList, this, &Self::FillList);
  layout.Hear(UiCommandType::kAcceptFriendshipRequest, this, &Self::Accept);
  layout.Hear(UiCommandType::kRefuseFriendshipRequest, this, &Self::Refuse);
}

void ConfirmFriendshipRequestPageUi::OnNodesLoaded() {
  list_ = PlayerListUi::AddToPage(this, view_.get(), [](FriendListButtonUi* row) {
    // Makes one callback for each answer. The answer is captured by value, since the parameter is
    // gone by the time a button is pressed.
    const auto ask = [](FriendshipRequestType answer) {
      return [answer](const std::string& id) { UiManager::Get()->SetFriendshipRequestFriendId(id, answer); };
    };
    row->SetButtonMode(FriendListButtonUi::kReceivedRequests);
    row->SetCallBackFuncRecvRequestMode(ask(FriendshipRequestType::kAccept),
                                        ask(FriendshipRequestType::kReject));
  });
  Hide();
}

// A question that was left for a look at a spirit is asked again; who went elsewhere has dropped it.
void ConfirmFriendshipRequestPageUi::Show() {
  BaseUi::Show();
  UiManager* manager = UiManager::Get();
  // An old question must be dropped before the page is used again, or it would still count as
  // open.
  if (!manager->IsComingBack()) manager->SetFriendshipRequestType(FriendshipRequestType::kNone);
  FillList();
}

// Nobody would hear the answer to the question that is still open.
bool ConfirmFriendshipRequestPageUi::TryHide() {
  PostUiCommand(UiCommandType::kHideMessageBox);
  // The base class decides whether the page may go; the message box has been told to close in
  // either case.
  return BaseUi::TryHide();
}

void ConfirmFriendshipRequestPageUi::FillList() {
  // Read anew from the user data at each call, so the data must be up to date before
  // kFillFriendshipRequestList is posted.
  list_->Show(Me().GetFriendshipRequestUserIdList());
  count_->SetCaption(GetFriendCountText());
}

void ConfirmFriendshipRequestPageUi::Accept() {
  // A new friend needs a free slot. Without one, nothing is sent to the server and the player is
  // told why. Refusing takes no slot and is not checked.
  if (Me().IsExsitEmptyFriendSlot()) {
    ServerCommunicator::Get()->RequestAcceptFriendshipRequest(
        UiManager::Get()->GetFriendshipRequestFriendId());
  } else {
    ShowOneButtonMessageBox("not_enough_friend_count_title", "not_enough_friend_count");
  }
}

void ConfirmFriendshipRequestPageUi::Refuse() {
  ServerCommunicator::Get()->RequestRefuseFriendshipRequest(UiManager::Get()->GetFriendshipRequestFriendId());
}

void ConfirmFriendshipRequestPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
