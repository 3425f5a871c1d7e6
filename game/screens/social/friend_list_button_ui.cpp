/*
 * Draws one player in a list and passes button presses to the page that owns the list. The page
 * chooses the mode and sets the callbacks, and SetFriendData fills the labels and the deck. A
 * press runs the callback stored for that button with the id of the player shown.
 */
#include "game/screens/social/friend_list_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/widget_parts.h"

void FriendListButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("rank_label_conn", rank_);
  layout.Bind("nickname_label_conn", nickname_);
  layout.Bind("last_connection_label_conn", lastPlay_);
  layout.Bind("fire_card_conn", deck_[0]);
  layout.Bind("water_card_conn", deck_[1]);
  layout.Bind("light_card_conn", deck_[2]);
  layout.Bind("cancel_friend_btn_conn", cancelButton_);
  layout.Bind("confirm_btn_conn", acceptButton_);
  layout.Bind("reject_btn_conn", refuseButton_);
  layout.Bind("request_friend_btn_conn", requestButton_);
  // The callback is looked up at the moment of the press, so a page can set or replace it after
  // the layout has been bound.
  layout.Handle("CancelFriendBtnSelector", [this] { Call(cancel_); });
  layout.Handle("ConfirmBtnSelector", [this] { Call(accept_); });
  layout.Handle("RejectBtnSelector", [this] { Call(refuse_); });
  layout.Handle("RequestFriendBtnSelector", [this] { Call(request_); });
}

void FriendListButtonUi::SetButtonMode(ButtonMode mode) {
  SetUsable(cancelButton_, mode == kFriends);
  SetUsable(acceptButton_, mode == kReceivedRequests);
  SetUsable(refuseButton_, mode == kReceivedRequests);
  // Visibility and use are kept apart for this button: a candidate who has been asked keeps it in
  // view, but disabled.
  requestButton_->SetVisible(mode == kCandidates);
  // Enables the button for every candidate. A page that wants it disabled must call
  // SetRequestBtnEnable after this method.
  SetRequestBtnEnable(mode == kCandidates);
}

void FriendListButtonUi::SetFriendData(const std::string& userId) {
  userId_ = userId;
  // The player's data must already be in LobbyContext, as it is used without a check.
  const UserData& player = *LobbyContext::GetUserData(userId);
  rank_->SetCaption(Util::Int2Str(player.GetRank()));
  nickname_->SetCaption(player.GetNickName());
  ShowLastPlayTime(player.GetLastPlayTime());
  ShowDeck(deck_, userId);
}

void FriendListButtonUi::ShowLastPlayTime(int lastPlayTime) {
  if (lastPlayTime == 0) return lastPlay_->SetCaption("");  // the server has yet to tell
  const Util::ElapsedTime elapsed = Util::CalcElapsedTime(LobbyContext::GetCurTime() - lastPlayTime);
  const auto show = [this](const char* captionId, int number) {
    lastPlay_->SetCaption(Util::FormatText(ClientDb::GetCaption(captionId), {number}));
  };
  // The largest unit is tested first and the rest is dropped: after 90 minutes the text is given 1
  // hour, not the 30 minutes left over.
  if (elapsed.days >= 1) return show("mail_gift_recv_time", elapsed.days);
  if (elapsed.hours >= 1) return show("friend_last_play_day", elapsed.hours);
  show("friend_last_play_min", elapsed.minutes);
}

void FriendListButtonUi::SetParentView(engine::ScrollView* view) {
  // Buttons hidden in the present mode are included, since SetButtonMode can show them later.
  for (const auto& button : {cancelButton_, acceptButton_, refuseButton_, requestButton_}) {
    button->SetScrollView(view);
  }
  for (const auto& card : deck_) card->SetParentView(view);
}

void FriendListButtonUi::SetRequestBtnEnable(bool enabled) {
  SetEnabled(requestButton_, enabled);
}

void FriendListButtonUi::SetCallBackFuncRecvRequestMode(Callback accept, Callback refuse) {
  accept_ = std::move(accept);
  refuse_ = std::move(refuse);
}

void FriendListButtonUi::Call(const Callback& callback) const {
  const Callback call = callback;  // the list may take the row away meanwhile
  // The id is copied as well, because the callback takes it by reference and userId_ would go with
  // the row.
  const std::string userId = userId_;
  // A button whose callback was never set does nothing.
  if (call) call(userId);
}
