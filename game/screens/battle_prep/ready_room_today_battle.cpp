/*
 * Shows today's battle with its rewards, tries and remaining time, and starts it at the chosen
 * difficulty. OnReceived only stores the type and the end time, so it has to come before
 * SetTodayBattleUi, which draws from them. UpdateTodayBattleTime must be called repeatedly: it
 * refreshes the clock and leaves the remaining seconds that Start checks. Difficulties count from
 * 0 for the reward texts but from 1 for the buttons and the table rows.
 */
#include "game/screens/battle_prep/ready_room_today_battle.h"

#include <algorithm>

#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/battle_start.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr int kHard = 2;  // counted from 0, as LobbyConst does

// From Monday to Friday: crystals, spirits of each element, gold.
const char* GetRewardCaption(int type, int difficulty) {
  // Only the first type changes its wording with the difficulty: 0 and 1 use the low caption, 2
  // the high one. For the others just the numbers put into the text differ.
  switch (type) {
    case 1:
      return difficulty == kHard ? "today_battle_high_crystal_reward" : "today_battle_low_crystal_reward";
    case 2: return "today_battle_fire_card_reward";
    case 3: return "today_battle_water_card_reward";
    case 4: return "today_battle_light_card_reward";
    case 5: return "today_dungeon_gold_reward";
    default: return nullptr;
  }
}

std::string DescribeReward(int type, int difficulty) {
  const char* caption = GetRewardCaption(type, difficulty);
  // This return also keeps a type of 0 from becoming the index -1 below.
  if (!caption) return "";
  // Types count from 1 and the rewards from 0, so type 3 reads entry 2.
  const LobbyConst::Range range = LobbyConst::Get().GetTodayBattleReward(type - 1, difficulty);
  return Util::FormatText(ClientDb::GetCaption(caption), {range.min, range.max});
}

// 0 when there is none.
int FindRow(int type, int difficulty = 0) {
  for (const DBRow& row : ClientDb::GetRows("today_battle")) {
    if (row["type"].ToInt() != type) continue;
    if (difficulty == 0 || row["difficulty"].ToInt() == difficulty) {
      return row.GetNo();
    }
  }
  return 0;
}

// Only the largest fitting unit is shown, rounded down: 7300 seconds become 2 hours, 150 become 2
// minutes, and 45 stay 45 seconds.
std::string DescribeTime(int seconds) {
  const int minutes = seconds / 60;
  const auto describe = [](int number, const char* unit) {
    return Util::Int2Str(number) + ClientDb::GetCaption(unit);
  };
  if (minutes >= 60) return describe(seconds / 3600, "today_battle_hour");
  return minutes < 1 ? describe(seconds, "today_battle_sec") : describe(minutes, "today_battle_min");
}

}  // namespace

void ReadyRoomTodayBattle::Bind(LayoutBinder& layout) {
  using Self = ReadyRoomTodayBattle;
  layout.Bind("today_game_wrapper", panel_);
  layout.Bind("today_character_image", character_);
  layout.Bind("today_info_image", info_);
  layout.Bind("today_limit_time_label", limitTime_);
  layout.Bind("label_today_battle_try_count", tryCount_);
  layout.Bind("sprite_clear_today_battle", cleared_);
  layout.Bind("label_today_battle_easy_clear_point", rewards_[0]);
  layout.Bind("label_today_battle_normal_clear_point", rewards_[1]);
  layout.Bind("label_today_battle_hard_clear_point", rewards_[2]);
  layout.Bind("label_today_battle_hell_clear_point", rewards_[3]);
  layout.Bind("today_battle_hell_btn", hell_);
  layout.Handle("TodayBattleEasyBtnSelector", this, &Self::TodayBattleEasyBtnSelector);
  layout.Handle("TodayBattleNormalBtnSelector", this, &Self::TodayBattleNormalBtnSelector);
  layout.Handle("TodayBattleHardBtnSelector", this, &Self::TodayBattleHardBtnSelector);
  layout.Handle("TodayBattleHellBtnSelector", this, &Self::TodayBattleHellBtnSelector);
  layout.Hear(UiCommandType::kTodayBattleReceived, this, &Self::OnReceived);
}

void ReadyRoomTodayBattle::OnReceived(int type, int endTime, bool isRandom) {
  type_ = type;
  endTime_ = endTime;
  isRandom_ = isRandom;
}

void ReadyRoomTodayBattle::SetTodayBattleUi() {
  // The fourth difficulty is hidden together with its reward, and the loop below fills only the
  // first three labels.
  hell_->SetVisible(false);
  rewards_[3]->SetVisible(false);
  for (int difficulty = 0; difficulty < 3; ++difficulty) {
    rewards_[difficulty]->SetCaption(DescribeReward(type_, difficulty));
  }
  ShowPictures();
  ShowTries();
}

void ReadyRoomTodayBattle::ShowPictures() {
  // A random battle takes its pictures from row 1 whatever its type. If no row fits, the pictures
  // stay as they are.
  const int row = isRandom_ ? 1 : FindRow(type_);
  if (row == 0) return;
  const auto read = [row](const char* field) {
    return ClientDb::GetDBAttribute("today_battle", row, field).ToString();
  };
  ShowPicture(character_, read("character_image_res"));
  ShowPicture(info_, Util::ConvertResourcePathByLanguageOpt(read("info_image_res")));
}

void ReadyRoomTodayBattle::ShowTries() {
  const bool isCleared = Me().GetTodayBattleClear();
  // The mark for a cleared battle and the count of tries exclude each other.
  cleared_->SetVisible(isCleared);
  tryCount_->SetVisible(!isCleared);
  tryCount_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("today_battle_try_count"),
                       {Me().GetTodayBattleTryCount(), SharedConfig::Get().today_battle_try_cnt_max}));
}

bool ReadyRoomTodayBattle::UpdateTodayBattleTime() {
  // Past the end the difference would be negative; with the end at 5000 and the clock at 5007 it
  // becomes 0 and not -7.
  const int remaining = std::max(endTime_ - LobbyContext::GetCurTime(), 0);
  // The caption is rebuilt only when the second has changed. The end is handled apart from this
  // comparison, because the stored value starts at 0 and an already finished battle would
  // otherwise get no text.
  if (remaining > 0 && remaining != remainSec_) limitTime_->SetCaption(DescribeTime(remaining));
  if (remaining == 0) limitTime_->SetCaption(ClientDb::GetCaption("today_battle_time_out"));
  remainSec_ = remaining;
  return remaining > 0;
}

void ReadyRoomTodayBattle::Start(int difficulty) {
  if (!TryCheckEnterTodayBattle()) return;
  // The value from the last update decides, not the clock, so the answer agrees with what the
  // player sees. Before the first update it is 0, and the battle counts as over. The message box
  // is given the command that hides the ready room.
  if (remainSec_ == 0) {
    ShowOneButtonMessageBox("today_battle_refresh_title", "today_battle_refresh_desc",
                            UiCommandType::kHideReadyRoom);
    return;
  }
  const int row = FindRow(type_, difficulty);
  // With no row for this type and difficulty nothing starts, and the shared choice stays
  // untouched.
  if (row == 0) return;
  choice_.today_battle_idx = row;
  // The fields of the other kinds of battle are cleared, so that the request names this one alone.
  // The hired friend is left as chosen.
  choice_.ticket_idx = choice_.normal_battle_type = 0;
  choice_.league_type = BattleLeague::kNone;
  TryRequestStartPlay(choice_);
}
