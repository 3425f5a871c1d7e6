/*
 * Fills the friendship box from one request record and switches its touch input together with its
 * visibility. Open sets replies and pictures, shows the box and then fills in the texts and the
 * player.
 */
#include "game/ui/boxes/box_friend.h"

#include "game/ui/ui_manager.h"

void MessageBoxUi::RequestFriendBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  player_.Bind(layout);
  layout.Bind("friend_title_label_conn", title_);
  layout.Bind("friend_msg_label_conn", message_);
  layout.Bind("friend_box_btn_1_conn", firstButton_);
  layout.Bind("friend_box_btn_2_conn", secondButton_);
}

void MessageBoxUi::RequestFriendBox::Open(const UiCommand& command) {
  RequestFriendMessageBoxData request;
  request.LoadFromStream(command.Payload());
  screen_.SetReply(1, request.firstButton.command);
  screen_.SetReply(2, request.secondButton.command);
  SetButtonPicture(firstButton_.get(), request.firstButton.type);
  SetButtonPicture(secondButton_.get(), request.secondButton.type);
  Show();
  // Has to follow Show, which turns the cards' touch on; the request's flag then has the last
  // word. In the other order the flag would be lost.
  FillRequesetFriendBox(request);
}

void MessageBoxUi::RequestFriendBox::FillRequesetFriendBox(const RequestFriendMessageBoxData& request) {
  title_->SetCaption(request.title);
  message_->SetCaption(request.content);
  player_.ShowPlayer(request.userId, request.command);
  player_.SetCardsTouchEnabled(request.flag);
}

void MessageBoxUi::RequestFriendBox::Show() {
  BaseMessageBox::Show();
  SetUsable(true);
}

void MessageBoxUi::RequestFriendBox::Hide() {
  BaseMessageBox::Hide();
  SetUsable(false);
}

void MessageBoxUi::RequestFriendBox::SetUsable(bool usable) {
  firstButton_->SetTouchEnabled(usable);
  secondButton_->SetTouchEnabled(usable);
  player_.SetCardsTouchEnabled(usable);
  // Kept in step with the touch state, so that BeforeAnswer leaves the request type alone while
  // the box is hidden.
  isShowing_ = usable;
}

void MessageBoxUi::RequestFriendBox::BeforeAnswer() {
  if (isShowing_) UiManager::Get()->SetFriendshipRequestType(FriendshipRequestType::kNone);
}
