/*
 * Keeps the stage grades, the advice, the rune counts and the rune missions as copies in
 * progress_, which the update methods fill from the tables. The getters for stages and runes see
 * only these copies, so an update has to run after its table changed. Today's battle and the
 * advice gift are read from their rows on each call instead, and a friend's stage is passed on to
 * the lobby context.
 */
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

// -- Stages

void UserData::UpdateStageData() {
  // The map is rebuilt from nothing, so a stage without a live row disappears without a separate
  // removal.
  progress_.stageGrades.clear();
  for (const auto& [key, row] : Rows("tbl_stage")) {
    if (row.IsLive()) progress_.stageGrades[row.GetInt("stage_idx")] = row.GetInt("grade");
  }
}

void UserData::UpdateStageFriendsData() {
  if (const Record* row = SingleRow("tbl_stage_friends")) {
    LobbyContext::GetZaftonFriendStageInfo().StoreZaftonFriendUserID(row->GetString("friend_user_id"),
                                                                     row->GetInt("stage_idx"));
  }
}

// A stage without a record gives -1, which keeps it apart from a recorded grade of 0.
int UserData::GetStageClearGrade(int stageIdx) const {
  auto found = progress_.stageGrades.find(stageIdx);
  return found == progress_.stageGrades.end() ? -1 : found->second;
}

// The map is ordered by stage index, so its last key is the highest stage on record, whatever its
// grade. With records for 3, 7 and 5 the result is 7.
int UserData::GetCurrentStageNo() const {
  return progress_.stageGrades.empty() ? 0 : progress_.stageGrades.rbegin()->first;
}

// -- Today's battle; yesterday's record counts for nothing

int UserData::GetTodayBattleTryCount() const {
  const Record* row = SingleRow("tbl_today_battle_record");
  return row && row->GetInt("daily_id") == LobbyContext::GetCurDailyId() ? row->GetInt("try_cnt") : 0;
}

bool UserData::GetTodayBattleClear() const {
  const Record* row = SingleRow("tbl_today_battle_record");
  return row && row->GetInt("daily_id") == LobbyContext::GetCurDailyId() && row->GetBool("clear");
}

// -- Advice

void UserData::UpdateAdviceRewardData() {
  // Without a row this default advice is stored below and replaces the one that was there.
  AdviceRewardData advice;
  if (const Record* row = FirstRow("tbl_advice")) {
    advice = {.advisedTime = row->GetInt("advised_time"),
              .endTime = row->GetInt("end_time"),
              .type = static_cast<AdviceRewardType>(row->GetInt("advice_type"))};
    // An unchanged advice must return here, or each update would make the player confirm it again.
    if (advice == progress_.advice) return;
  }
  progress_.advice = advice;
  progress_.adviceConfirmed = false;
}

// True also when the advice isn't a gift or has no gift row, so false means precisely that a gift
// is still waiting.
bool UserData::IsReceivedAdviceGift() const {
  const Record* gift = FirstRow("tbl_advice_gift");
  return progress_.advice.type != AdviceRewardType::kGift || !gift || gift->GetInt("received") != 0;
}

int UserData::GetAdviceGiftNo() const {
  const Record* gift = FirstRow("tbl_advice_gift");
  return progress_.advice.type == AdviceRewardType::kGift && gift ? gift->GetInt("advice_gift_no") : 0;
}

// -- Runes

void UserData::UpdateRuneData() {
  progress_.runes = {.bossLow = SingleInt("tbl_rune", "boss_low"),
                     .bossMid = SingleInt("tbl_rune", "boss_mid"),
                     .bossHigh = SingleInt("tbl_rune", "boss_high"),
                     .dungeonLow = SingleInt("tbl_rune", "dungeon_low"),
                     .dungeonMid = SingleInt("tbl_rune", "dungeon_mid"),
                     .dungeonHigh = SingleInt("tbl_rune", "dungeon_high")};
}

// The names have to match exactly; an unknown kind or level gives 0, the same as having no such
// rune.
int UserData::GetRuneData(const std::string& kind, const std::string& level) const {
  const struct {
    const char *kind, *level;
    int count;
  } runes[] = {
      {"boss", "low", progress_.runes.bossLow},       {"boss", "mid", progress_.runes.bossMid},
      {"boss", "high", progress_.runes.bossHigh},     {"dungeon", "low", progress_.runes.dungeonLow},
      {"dungeon", "mid", progress_.runes.dungeonMid}, {"dungeon", "high", progress_.runes.dungeonHigh}};
  for (const auto& rune : runes) {
    if (kind == rune.kind && level == rune.level) return rune.count;
  }
  return 0;
}

void UserData::UpdateRuneMissionList() {
  // The flag speaks of this update alone, so it is lowered before the rows are read.
  progress_.newRuneMission = false;
  std::set<int> live;
  for (const auto& [key, row] : Rows("tbl_rune_mission")) {
    if (!row.IsLive()) continue;
    const int no = row.GetInt("no");
    // Unchanged missions are noted too, since the removal at the end keeps only the numbers in
    // this set.
    live.insert(no);
    if (!row.IsDirty()) continue;
    progress_.runeMissions[no] = {.no = no,
                                  .dailyId = row.GetInt("daily_id"),
                                  .type = row.GetInt("type"),
                                  .arg = row.GetInt("arg"),
                                  .high = row.GetInt("high"),
                                  .mid = row.GetInt("mid"),
                                  .low = row.GetInt("low")};
    // A dirty row isn't enough: the daily id must have changed under this modifier. One such
    // mission raises the flag for the whole list.
    if (row.IsFieldDirty("daily_id", "new_rune_mission")) progress_.newRuneMission = true;
  }
  std::erase_if(progress_.runeMissions, [&](const auto& mission) { return !live.contains(mission.first); });
}
