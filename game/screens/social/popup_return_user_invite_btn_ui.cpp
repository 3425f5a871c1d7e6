/*
 * Fills one row of the invite list and keeps its button right as time passes. The list hands over
 * a friend, which sets the state at once; a timer then looks again every second while the row is
 * blocked. canInvite_ joins these paths: it picks the button's picture, hides or shows the waiting
 * time and decides whether a click reaches the callback.
 */
#include "game/screens/social/popup_return_user_invite_btn_ui.h"

#include <algorithm>

#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/screens/social/profile_picture.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

// Gives at most two units and rounds down: 93784 seconds are 1 day, 2 hours and 3 minutes, so the
// day text gets 1 and 2. Under a minute the last text gets 0.
std::string MakeRemainTimeString(int seconds) {
  const int days = seconds / kDay, hours = seconds % kDay / kHour, minutes = seconds % kHour / kMinute;
  const auto format = [](const char* captionId, const std::vector<Util::FormatValue>& values) {
    return Util::FormatText(ClientDb::GetCaption(captionId), values);
  };
  if (days > 0) return format("remain_send_invite_time1", {days, hours});
  if (hours > 0) return format("remain_send_invite_time2", {hours, minutes});
  return format("remain_send_invite_time3", {minutes});
}

}  // namespace

void PopupReturnUserInviteBtnUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_friend_picture", picture_);
  layout.Bind("label_kakao_nickname", nickname_);
  layout.Bind("btn_invite", button_);
  layout.Bind("label_bonus", bonus_);
  layout.Bind("label_remaind_time", remainTime_);
  layout.Handle("InviteBtnSelector", this, &PopupReturnUserInviteBtnUi::InviteBtnSelector);
}

void PopupReturnUserInviteBtnUi::OnNodesLoaded() {
  Schedule(&PopupReturnUserInviteBtnUi::Update, 1.0f);
}

void PopupReturnUserInviteBtnUi::SetZaftonFriendData(const MorvaneType::ZaftonFriendData& friendData) {
  constexpr int kLongestName = 8;
  friendId_ = friendData.f_userkey;
  ShowProfilePicture(picture_, friendId_);
  nickname_->SetCaption(Util::CutUTF8String(friendData.nickname, kLongestName));
  CheckInviteModeState();
}

void PopupReturnUserInviteBtnUi::CheckInviteModeState() {
  canInvite_ = Me().CanSendReturnInviteMessage(friendId_);
  Util::ChangeControlButtonSprite(
      button_.get(), canInvite_ ? "Graphics/Lobby/UI/Image/FriendPage/btn_return_invite.png"
                                : "Graphics/Lobby/UI/Image/FriendPage/btn_return_invite_disable.png");
  SetEnabled(button_, canInvite_);
  remainTime_->SetVisible(!canInvite_);
  if (canInvite_) return;
  // Counted in seconds from the last invite: with a cycle of 2 days, one sent at 1000 opens again
  // at 173800. At 170000 there are 3800 seconds left, told as 1 hour and 3 minutes.
  const int opens = Me().GetSendKakaoReturnUserInviteTime(friendId_) +
                    LobbyContext::GetSharedConfig().kakao_send_return_user_invite_cycle * kDay;
  // The floor of 0 keeps negative numbers out of the text if the wait is over by this sum while
  // Me() still says no.
  remainTime_->SetCaption(MakeRemainTimeString(std::max(0, opens - LobbyContext::GetCurTime())));
}

void PopupReturnUserInviteBtnUi::Update(float) {
  // An open row needs no look at the clock; the list has it checked again when an invite has gone
  // out.
  if (!canInvite_) CheckInviteModeState();
}

void PopupReturnUserInviteBtnUi::InviteBtnSelector() {
  if (canInvite_ && callback_) callback_(friendId_);
}
