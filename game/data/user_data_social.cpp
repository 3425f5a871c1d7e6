/*
 * Answers questions about options, invitations, friends and attendance straight from the player's
 * tables, without a copy of its own. Waiting periods all go through HavePassed, which compares a
 * row's time with the lobby's clock and a number of days from the shared config. The two Check
 * methods compare a value with the one before it, so they have to run after new values are written
 * and before ClearDirty.
 */
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr int kDay = 86400;

// True when nothing happened with this friend yet, or long enough ago.
bool HavePassed(const UserData::Table* table, const char* userField, const std::string& userId,
                const char* timeField, int days, bool withoutRow) {
  // The first row for this friend in key order decides, if there are several.
  const UserData::Record* row = table ? table->FindRecord(userField, userId) : nullptr;
  // The limit itself counts as passed: with 30 days, 2,592,000 seconds are enough. The days are
  // widened before the multiplication, which would overflow a 32-bit int from 24,856 days on.
  return row ? LobbyContext::GetCurTime() - row->GetInt(timeField) >= static_cast<int64_t>(days) * kDay
             : withoutRow;
}

bool IsPlatformFriend(const std::string& userId) {
  // The friend type is a set of bits, so someone can be a platform friend and something else at
  // once.
  return LobbyContext::GetFriendType(userId) & LobbyContext::kPlatformFriend;
}

}  // namespace

// -- Options

bool UserData::GetRecvKakaoGiftOpt() const {
  // These options are integers, and only 1 means on. Without a row SingleInt gives 0, so each
  // option is then off.
  return SingleInt("tbl_game_option", "option_recv_gift") == 1;
}
bool UserData::GetRecvKakaoMessageOpt() const {
  return SingleInt("tbl_game_option", "option_kakao_message") == 1;
}
bool UserData::IsSubscribeBossPush() const {
  return SingleInt("tbl_game_option", "option_boss_push") == 1;
}
bool UserData::GetUseRandomCard() const {
  return SingleInt("tbl_game_option", "use_random_card") == 1;
}
bool UserData::IsDirtyKakaoGiftOpt() const {
  // Dirty means written since the last ClearDirty, even if the value stayed the same.
  return IsSingleDirty("tbl_game_option", "option_recv_gift");
}
bool UserData::IsDirtyKakaoMessageOpt() const {
  return IsSingleDirty("tbl_game_option", "option_kakao_message");
}
bool UserData::IsDirtyBossPush() const {
  return IsSingleDirty("tbl_game_option", "option_boss_push");
}
bool UserData::IsDirtyUseRandomCard() const {
  return IsSingleDirty("tbl_game_option", "use_random_card");
}

// -- Invitations

bool UserData::CanSendInviteMessage(const std::string& userId) const {
  return HavePassed(GetTable("tbl_kakao_invite"), "kakao_friend_user_id", userId, "invite_time",
                    LobbyContext::GetSharedConfig().kakao_invite_restriction_day, true);
}

void UserData::GetFriendInviteData(int& totalInvite, int& rewardStep) const {
  totalInvite = SingleInt("tbl_kakao_invite_reward", "total_invite");
  rewardStep = SingleInt("tbl_kakao_invite_reward", "reward_step");
}

void UserData::CheckKakaoInviteReward() {
  const Record* row = SingleRow("tbl_kakao_invite_reward");
  const Value* step = row ? row->GetValue("reward_step") : nullptr;
  // A write marks the value dirty even when it brings the same number, so the two are compared as
  // well: 2 to 3 posts the command, 2 to 2 doesn't. A second call before ClearDirty would post it
  // again.
  if (step && step->IsDirty() && step->GetInt() != step->GetPrevInt()) {
    PostUiCommand(UiCommandType::kInviteRewardStepChanged);
  }
}

// -- Friends who were away for long

void UserData::CheckReturnUserInviteReward() {
  const Record* row = SingleRow("tbl_comeback_reward");
  const Value* count = row ? row->GetValue("invite_count") : nullptr;
  if (!count || !count->IsDirty() || count->GetInt() == count->GetPrevInt()) return;
  int step = 0;
  for (const DBRow& reward : ClientDb::GetRows("return_invite_reward")) {
    // Steps count from 1 in the order of the rows. With reward counts 3, 5 and 10, a change from 4
    // to 5 posts step 2, and a change to 6 posts nothing.
    ++step;
    if (reward["reward_count"].ToInt() != count->GetInt()) continue;
    PostUiCommand(UiCommandType::kReturnUserInviteRewardReached, step);
    return;
  }
}

int UserData::GetReturnUserInviteCount() const {
  return SingleInt("tbl_comeback_reward", "invite_count");
}

int UserData::GetSendKakaoReturnUserInviteTime(const std::string& userId) const {
  const Table* table = GetTable("tbl_comeback_invite");
  const Record* row = table ? table->FindRecord("friend_user_id", userId) : nullptr;
  // 0 stands for a friend who has no invitation on record.
  return row ? row->GetInt("invite_time") : 0;
}

bool UserData::CanSendReturnInviteMessage(const std::string& userId) const {
  // The waiting period binds platform friends only; for others the table isn't consulted.
  return !IsPlatformFriend(userId) ||
         HavePassed(GetTable("tbl_comeback_invite"), "friend_user_id", userId, "invite_time",
                    LobbyContext::GetSharedConfig().kakao_send_return_user_invite_cycle, true);
}

bool UserData::IsReturningUser(const std::string& userId) const {
  // Without a login row the answer is false, unlike for invitations: an absence that isn't known
  // doesn't make someone a returning user.
  return IsPlatformFriend(userId) &&
         HavePassed(GetTable("tbl_kakao_friend_login"), "friend_user_id", userId, "login_time",
                    LobbyContext::GetSharedConfig().kakao_return_invite_restriction_day, false);
}

// -- Attendance

int UserData::GetAttendanceRewardDay() const {
  return SingleInt("tbl_attending", "reward_day");
}
int UserData::GetAttendanceType() const {
  return SingleInt("tbl_attending", "comeback");
}
