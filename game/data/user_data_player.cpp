/*
 * Answers questions about the player's currencies, stamina, rank and characters, mostly straight
 * from the table rows; only the list of owned character indices is kept, in player_. Stamina is
 * stored as a count at a refresh time, and CalculateWingCount adds what has grown since then. What
 * the last reply changed is found through GetChange, which compares a field with its previous
 * value, optionally for one modifier such as the battle reward.
 */
#include <algorithm>

#include "game/app/common_vars.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr const char* kBattleReward = "basic_battle_reward";

// Stamina grows by one each period until it is full. More than that it only has when it was given.
int CalculateWingCount(int stored, int max, int refreshTime, int period) {
  // A count at or above the limit is returned as it is, so stamina given beyond the limit isn't
  // cut. The test of the period also keeps the division below from dividing by zero.
  if (refreshTime <= 0 || stored >= max || period <= 0) return stored;
  // A clock that lies before the refresh time counts as no time passed. With 3 stored, a limit of
  // 10, a period of 600 and 1500 passed, 1500 / 600 gives 2 and the result is 5; with 6000 passed,
  // 3 + 10 is cut to 10.
  const int passed = std::max(LobbyContext::GetCurTime(), refreshTime) - refreshTime;
  return std::min(stored + passed / period, max);
}

// The difference is signed: 1200 after 1000 gives 200, and 1000 after 1200 gives -200. A missing
// row, a missing field or a field that isn't dirty under the modifier gives 0, so 0 doesn't prove
// that the row exists.
int GetChange(const UserData::Record* row, const char* field, UserData::Modifier modifier) {
  const UserData::Value* value = row ? row->GetValue(field) : nullptr;
  if (!value || !value->IsDirty(modifier)) return 0;
  return value->GetInt(modifier) - value->GetPrevInt(modifier);
}

}  // namespace

// -- Currencies, rank, name

int UserData::GetGold() const {
  return SingleInt("tbl_balance", "gold");
}

// Spirit stones lie in two balances, and what the player can see as one amount is their sum.
int UserData::GetSpiritStone() const {
  return SingleInt("tbl_balance", "spirit_stone") + SingleInt("tbl_balance", "spirit_stone_from_cash");
}

int UserData::GetPremiumTicketCount() const {
  return SingleInt("tbl_balance", "premium_ticket");
}

int UserData::GetSummonPoint() const {
  return SingleInt("tbl_balance", "summon_point");
}

int UserData::GetMedal() const {
  return SingleInt("tbl_balance", "medal");
}

int UserData::GetStar() const {
  return SingleInt("tbl_balance", "star");
}

int UserData::GetRank() const {
  return SingleInt("tbl_play_info", "rank");
}

int UserData::GetExp() const {
  return SingleInt("tbl_play_info", "exp");
}

int UserData::GetLastPlayTime() const {
  return SingleInt("tbl_play_info", "last_play_time");
}

int UserData::GetCompletedTutorialPhase() const {
  return SingleInt("tbl_play_info", "tutorial_state");
}

const std::string& UserData::GetNickName() const {
  return SingleString("tbl_user_deco", "nickname");
}

void UserData::UpdatePlayerInfo() {
  PostUiCommand(UiCommandType::kRefreshPlayerInfo);
}

// -- Stamina

int UserData::GetWingCount() const {
  return SingleInt("tbl_balance", "play_coin");
}

int UserData::GetWingRefreshTime() const {
  return SingleInt("tbl_balance", "last_play_coin_refresh_time");
}

// The limit moves with the achieved combinations. The insane and stage kinds below use their
// configured limit alone.
int UserData::GetWingCountMax() const {
  return SharedConfig::Get().play_coin_refresh_count_max + GetAchievedCombinationSum("wing_increase");
}

// GetWingCount gives the count as last stored; this one includes what has grown up to now.
int UserData::GetCalculatedWingCount() const {
  return CalculateWingCount(GetWingCount(), GetWingCountMax(), GetWingRefreshTime(),
                            SharedConfig::Get().play_coin_refresh_time);
}

int UserData::GetInsaneWingCount() const {
  return SingleInt("tbl_playcoin", "wing_insane");
}

int UserData::GetInsaneWingRefreshTime() const {
  return SingleInt("tbl_playcoin", "wing_insane_refresh_time");
}

int UserData::GetCalculatedInsaneWingCount() const {
  const SharedConfig& config = SharedConfig::Get();
  return CalculateWingCount(GetInsaneWingCount(), config.wing_insane_refresh_count_max,
                            GetInsaneWingRefreshTime(), config.wing_insane_refresh_time);
}

int UserData::GetStageWingCount() const {
  return SingleInt("tbl_playcoin", "wing_stage");
}

int UserData::GetStageWingRefreshTime() const {
  return SingleInt("tbl_playcoin", "wing_stage_refresh_time");
}

int UserData::GetCalcuatedStageWingCount() const {
  const SharedConfig& config = SharedConfig::Get();
  return CalculateWingCount(GetStageWingCount(), config.wing_stage_refresh_count_max,
                            GetStageWingRefreshTime(), config.wing_stage_refresh_time);
}

// The stored count belongs to the day whose id is stored beside it, so a count from another day
// reads as 0 without having to be reset.
int UserData::GetTodayWingRefillCount() const {
  const bool today = SingleInt("tbl_balance", "play_coin_refill_daily_id") == LobbyContext::GetCurDailyId();
  return today ? SingleInt("tbl_balance", "play_coin_refill_cnt") : 0;
}

// -- What the last reply changed

int UserData::GetGoldByModifier(Modifier modifier) const {
  return GetChange(SingleRow("tbl_balance"), "gold", modifier);
}

int UserData::GetStarByModifier(Modifier modifier) const {
  return GetChange(SingleRow("tbl_balance"), "star", modifier);
}

bool UserData::IsExistRankupEvent() const {
  return IsSingleDirty("tbl_play_info", "rank");
}

// The gold is written only when the battle reward changed it. Otherwise the caller's value stays,
// so it needs a starting value.
void UserData::GetPlayBattleResultGold(int& gold) const {
  if (IsSingleDirty("tbl_balance", "gold", kBattleReward)) gold = GetGoldByModifier(kBattleReward);
}

// Only the experience is written on each call, as 0 when it hasn't changed. The other results
// depend on the battle type, on the rows that exist and on what changed, so the caller must set
// them beforehand.
void UserData::GetPlayBattleResult(int& exp, int&, int& gold, bool& scoreChanged, int& previousScore,
                                   BattlePlayType type) const {
  exp = GetChange(SingleRow("tbl_play_info"), "exp", {});
  GetPlayBattleResultGold(gold);

  const Record* week = SingleRow("tbl_weekly_score");
  if ((type == kPlayNormalBattle1 || type == kPlayNormalBattle2) && week) {
    // Both battle types share one weekly row with two scores, so a change of either counts, and
    // the previous score is the sum of both.
    scoreChanged = week->IsFieldDirty("score") || week->IsFieldDirty("score2");
    previousScore = week->GetValue("score")->GetPrevInt() + week->GetValue("score2")->GetPrevInt();
  }
  if (type == kPlayNormalBattle1Insane || type == kPlayNormalBattle2Insane) {
    // The insane scores have a row for each score type instead, which is found by this number.
    const int scoreType = type == kPlayNormalBattle1Insane ? 1 : 2;
    const Table* scores = GetTable("tbl_weekly_score_insane");
    const Record* insane = scores ? scores->FindRecord("score_type", scoreType) : nullptr;
    if (insane) scoreChanged = insane->IsFieldDirty("score");
  }
}

// After a rank change the previous count and refresh time replace the current ones, so the caller
// sees the stamina as it stood before the rank-up. Both are stored values, without the growth
// since the refresh time.
int UserData::GetBeforeRankupAboutWingCountValue(int& count, int& refreshTime) const {
  count = GetWingCount();
  refreshTime = GetWingRefreshTime();
  const Record* balance = SingleRow("tbl_balance");
  if (balance && IsExistRankupEvent()) {
    count = balance->GetValue("play_coin")->GetPrevInt();
    refreshTime = balance->GetValue("last_play_coin_refresh_time")->GetPrevInt();
  }
  return refreshTime;
}

// -- Characters

int UserData::GetSelectedCharacterIndex() const {
  // The play info names the character by its row number, so the rows are searched for the index
  // that belongs to it. Without a match the result is 0.
  const int selected = SingleInt("tbl_play_info", "character_no");
  int idx = 0;
  for (const auto& [key, row] : Rows("tbl_character")) {
    if (row.GetInt("no") == selected) idx = row.GetInt("idx");
  }
  return idx;
}

// Indices are only added, each one once; a character whose row goes away stays in the list.
void UserData::UpdateHasCharacterIdxList() {
  for (const auto& [key, row] : Rows("tbl_character")) {
    const int idx = row.GetInt("idx");
    if (!IsOwnCharater(idx)) player_.characters.push_back(idx);
  }
}

bool UserData::IsOwnCharater(int idx) const {
  return std::find(player_.characters.begin(), player_.characters.end(), idx) != player_.characters.end();
}

// Leads from a character index back to its row number, the reverse of the search in
// GetSelectedCharacterIndex; 0 means there is no such row.
int UserData::GetCharacterSvNo(int idx) const {
  const Table* characters = GetTable("tbl_character");
  const Record* row = characters ? characters->FindRecord("idx", idx) : nullptr;
  return row ? row->GetInt("no") : 0;
}
