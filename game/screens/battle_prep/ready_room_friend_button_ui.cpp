/*
 * Fills one row of the list of friends for hire and reports a press on it. SetFriendData keeps the
 * user id, shows the lent card and the texts, and hands the time of the last hire to
 * SetCardCoolTime, which decides whether the row can be pressed. A press sends the kept id as a
 * command, so the row itself hires nobody.
 */
#include "game/screens/battle_prep/ready_room_friend_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/lent_card.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void ReadyRoomFriendButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("card_btn", card_);
  layout.Bind("rank_label", rank_);
  layout.Bind("nickname_label", nickname_);
  layout.Bind("attack_power_label", attackPower_);
  layout.Bind("summon_point_wrapper", summonPointWrapper_);
  layout.Bind("summon_point_label", summonPoint_);
  layout.Bind("self_btn", button_);
  layout.Bind("cool_time_bg_image", coolTimeCover_);
  layout.Bind("cool_time_label", coolTime_);
  layout.Handle("SelfBtnSelector", this, &ReadyRoomFriendButtonUi::SelfBtnSelector);
}

void ReadyRoomFriendButtonUi::SetFriendData(const HireableFriend& data) {
  userId_ = data.userId;
  rank_->SetCaption(Util::Int2Str(data.rank));
  attackPower_->SetCaption(Util::Int2Str(data.attackPower) + "%");
  SetCardCoolTime(data.lastHireTime);

  const bool isSystemFriend = LobbyContext::IsSystemFriend(userId_);
  ShowLentCard(card_, userId_);
  // The id of a system friend doubles as the key of a caption, so his name is read from there; the
  // others carry a nickname in their user data.
  nickname_->SetCaption(isSystemFriend ? ClientDb::GetCaption(userId_)
                                       : LobbyContext::GetUserData(userId_)->GetNickName());
  summonPointWrapper_->SetVisible(!isSystemFriend);
  summonPoint_->SetCaption("+" + Util::Int2Str(SharedConfig::Get().hire_friend_summon_point_reward));
}

void ReadyRoomFriendButtonUi::SetCardCoolTime(int lastHireTime) {
  // Seconds until he is free. With a hire at 1000, a cool time of 3600 and the clock at 4000, 600
  // remain and the label gets 10 minutes; at 4600 nothing remains and the button works again. The
  // division drops the rest, so the last 59 seconds read as 0 minutes.
  const int remaining = lastHireTime + SharedConfig::Get().hire_friend_cool_time - LobbyContext::GetCurTime();
  const bool isResting = remaining >= 1;
  coolTimeCover_->SetVisible(isResting);
  coolTime_->SetVisible(isResting);
  SetUsable(button_, !isResting);
  coolTime_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("remain_hire_friend_cool_time"), {remaining / 60}));
}

void ReadyRoomFriendButtonUi::SetScrollView(engine::ScrollView* view) {
  card_->SetParentView(view);
  button_->SetScrollView(view);
}

void ReadyRoomFriendButtonUi::SelfBtnSelector() {
  PostUiCommand(UiCommandType::kHireFriendSelected, userId_);
}
