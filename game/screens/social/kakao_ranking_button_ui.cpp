/*
 * Fills a row of the friend ranking and decides which buttons it offers. SetFriendData stores the
 * user key, shows the player's data and calls ShowButtons, which reads the mode, so the mode has
 * to be set first. The gift button also depends on the friend's option and on the time since the
 * last gift; a timer checks a waiting row again. Presses go to the callbacks that the list has
 * set.
 */
#include "game/screens/social/kakao_ranking_button_ui.h"

#include <algorithm>

#include "game/app/util_game.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/screens/social/friend_ranking.h"
#include "game/screens/social/player_row.h"
#include "game/screens/social/profile_picture.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr const char* kSendGift = "Graphics/Lobby/UI/Image/FriendPage/friend_icon_1.png";
constexpr const char* kWaitForGiftTime = "Graphics/Lobby/UI/Image/FriendPage/friend_icon_6.png";
constexpr const char* kRefusesGifts = "Graphics/Lobby/UI/Image/FriendPage/friend_icon_4.png";
constexpr const char* kReceiveOn = "Graphics/Lobby/UI/Image/FriendPage/friend_icon_3.png";
constexpr const char* kReceiveOff = "Graphics/Lobby/UI/Image/FriendPage/friend_icon_2.png";

}  // namespace

void KakaoRankingButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("own_row_image", ownRow_);
  layout.Bind("friend_picture_image_conn", picture_);
  layout.Bind("rank_label_conn", rank_);
  layout.Bind("nickname_label_conn", nickname_);
  layout.Bind("best_score_label_conn", score_);
  layout.Bind("ranking_label_conn", place_);
  layout.Bind("medal_image_conn", medal_);
  layout.Bind("remain_gift_time_label_conn", giftTime_);
  layout.Bind("request_friend_btn_conn", requestButton_);
  layout.Bind("send_gift_btn_conn", giftButton_);
  layout.Bind("recv_gift_setting_btn_conn", recvGiftButton_);
  layout.Bind("boast_btn_conn", boastButton_);
  layout.Handle("RequestFriendBtnSelector", this, &KakaoRankingButtonUi::RequestFriendBtnSelector);
  layout.Handle("SendGiftBtnSelector", this, &KakaoRankingButtonUi::SendGiftBtnSelector);
  layout.Handle("RecvGiftSettingBtnSelector", this, &KakaoRankingButtonUi::RecvGiftSettingBtnSelector);
  layout.Handle("BoastBtnSelector", this, &KakaoRankingButtonUi::BoastBtnSelector);
}

void KakaoRankingButtonUi::OnNodesLoaded() {
  // Runs once a second for the life of the row, but does work only while a friend's gift time is
  // awaited.
  Schedule(&KakaoRankingButtonUi::Update, 1.0f);
}

void KakaoRankingButtonUi::SetFriendData(const MorvaneType::ZaftonFriendData& friendData, int place) {
  userId_ = friendData.f_userkey;
  // The user must be known to LobbyContext here, and again in CheckGiftModeState.
  const UserData& player = *LobbyContext::GetUserData(userId_);
  ShowProfilePicture(picture_, userId_);
  rank_->SetCaption(Util::Int2Str(player.GetRank()));
  nickname_->SetCaption(player.GetNickName());
  score_->SetCaption(Util::Int2IncludeCommasString(Util::GetWeeklyScore(userId_)));
  ShowPlace(medal_, place_, place);
  ShowButtons();
}

void KakaoRankingButtonUi::ShowButtons() {
  const bool isMe = userId_ == LobbyContext::GetMyUserId();
  ownRow_->SetVisible(isMe);
  // For another player, the ranking page offers a gift, the boast list a boast and the leader
  // board neither. A friend request is offered outside the boast list, unless the two are already
  // friends in the game.
  SetUsable(requestButton_, !isMe && mode_ != kBoastList && !Me().IsInGameFriend(userId_));
  SetUsable(recvGiftButton_, isMe && mode_ != kLeaderBoard);
  SetUsable(giftButton_, !isMe && mode_ == kRankingPage);
  SetUsable(boastButton_, !isMe && mode_ == kBoastList);
  UpdateRecvGiftState();
  // Has to follow the choice of buttons above, because it reads whether the gift button is
  // visible.
  CheckGiftModeState();
}

void KakaoRankingButtonUi::SetParentScrollView(engine::ScrollView* view) {
  for (const auto& button : {requestButton_, giftButton_, recvGiftButton_, boastButton_}) {
    button->SetScrollView(view);
  }
}

void KakaoRankingButtonUi::SetSendGiftModeCallbackFunc(FriendCallback sendGift,
                                                       RecvGiftCallback recvGiftSetting) {
  sendGift_ = std::move(sendGift);
  recvGiftSetting_ = std::move(recvGiftSetting);
}

void KakaoRankingButtonUi::HideBoastButton() {
  SetUsable(boastButton_, false);
}

// -- Gifts

void KakaoRankingButtonUi::CheckGiftModeState() {
  const bool accepts = LobbyContext::GetUserData(userId_)->GetRecvKakaoGiftOpt();
  const bool isTime = Util::CanSendGiftToFriend(userId_);
  // A friend who refuses gifts gets no countdown, since waiting would not help.
  waitsForGiftTime_ = giftButton_->IsVisible() && accepts && !isTime;
  Util::ChangeControlButtonSprite(giftButton_.get(), !accepts ? kRefusesGifts
                                                     : isTime ? kSendGift
                                                              : kWaitForGiftTime);
  // A visible button can still be dead: it takes touches only if the friend accepts gifts and the
  // time has come.
  giftButton_->SetTouchEnabled(giftButton_->IsVisible() && accepts && isTime);
  giftTime_->SetVisible(waitsForGiftTime_);
  if (waitsForGiftTime_) ShowRemainGiftTime();
}

void KakaoRankingButtonUi::ShowRemainGiftTime() {
  // Times are in seconds. With a gift sent at 10000, a cycle of 7200 and the clock at 11500, 5700
  // seconds remain, which is 95 minutes and is shown as 1 and 35.
  const int opens = Me().GetSendKakaoGiftTime(userId_) + SharedConfig::Get().kakao_gift_send_cycle;
  // Never below zero, and rounded down, so the last 59 seconds show as 0 minutes.
  const int minutes = std::max(0, opens - LobbyContext::GetCurTime()) / 60;
  giftTime_->SetCaption(
      minutes < 60
          ? Util::FormatText(ClientDb::GetCaption("remain_send_gift_time2"), {minutes})
          : Util::FormatText(ClientDb::GetCaption("remain_send_gift_time1"), {minutes / 60, minutes % 60}));
}

void KakaoRankingButtonUi::UpdateRecvGiftState() {
  // Shows the player's own option, whoever the row belongs to.
  Util::ChangeControlButtonSprite(recvGiftButton_.get(),
                                  Me().GetRecvKakaoGiftOpt() ? kReceiveOn : kReceiveOff);
}

void KakaoRankingButtonUi::Update(float) {
  // When the time has come, the check enables the button and clears waitsForGiftTime_, which ends
  // the polling.
  if (waitsForGiftTime_) CheckGiftModeState();
}

// -- Presses

void KakaoRankingButtonUi::RequestFriendBtnSelector() {
  if (requestFriendship_) requestFriendship_(userId_);
}

void KakaoRankingButtonUi::SendGiftBtnSelector() {
  if (sendGift_) sendGift_(userId_);
}

void KakaoRankingButtonUi::RecvGiftSettingBtnSelector() {
  // Hands over the wished setting, the opposite of the present one; the icon changes only when
  // UpdateRecvGiftState is called.
  if (recvGiftSetting_) recvGiftSetting_(!Me().GetRecvKakaoGiftOpt());
}

void KakaoRankingButtonUi::BoastBtnSelector() {
  // Passes the row too, so that the receiver can call HideBoastButton on it.
  if (boast_) boast_(userId_, this);
}
