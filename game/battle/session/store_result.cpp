/*
 * Gathers what a battle achieved and writes it as text into the user's local data. The scores of
 * the phases come from BattleContext, totals and flags from CommonVars, emblem and quests from the
 * BattleCoordinator, and the cards from the battle's initial data. So it has to run while the
 * coordinator exists and those variables still belong to this battle.
 */
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/util_json.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/battle_result.h"
#include "game/battle/session/quest_agents.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"

namespace {

// The scores when these phases ended
constexpr std::pair<int, BattleScoreData BattleResult::*> kPhases[] = {
    {5, &BattleResult::phase5},       {10, &BattleResult::phase10},     {15, &BattleResult::phase15},
    {20, &BattleResult::phase20},     {1005, &BattleResult::phase1005}, {1010, &BattleResult::phase1010},
    {1015, &BattleResult::phase1015}, {1020, &BattleResult::phase1020}};

// The emblem that pays for a stage without a hit; 0 for none, or after a hit.
int GetPerfectGameEmblem(const BattleCoordinator& battle) {
  const auto* emblem = battle.FindUniqueCardCombinationData(BattleCardCombinationData::kPerfectGame);
  // kPerfectGame alone is not enough: the stage must have been cleared as well.
  const bool isPerfect =
      CommonVars::GetBool(CommonVars::kStageCleared) && CommonVars::GetBool(CommonVars::kPerfectGame);
  return emblem && isPerfect ? emblem->no : 0;
}

// The quests that this battle advanced, as the game server takes them; "" for none.
std::string GetQuestProgress(const BattleCoordinator& battle) {
  rapidjson::Document list(rapidjson::kArrayType);
  auto& allocator = list.GetAllocator();
  for (const auto& agent : battle.GetQuestAgentList()) {
    if (!agent->IsChanged()) continue;
    // The agent knows its quest by the idx of the user's record, while the entry carries that
    // record's no. A quest that is not in the table is left out.
    const UserData::Record* quest = Me().GetTable("tbl_quest")->FindRecord("idx", agent->GetQuestIdx());
    if (!quest) continue;
    rapidjson::Value entry(rapidjson::kObjectType);
    entry.AddMember("no", quest->GetInt("no"), allocator);
    entry.AddMember("progress", agent->GetProgress(), allocator);
    // PushBack() moves the entry into the list, which then holds it. The members are added with
    // the list's own allocator, so that their memory lives as long as the list.
    list.PushBack(entry, allocator);
  }
  return list.Empty() ? "" : Util::ToPrettyJson(list);
}

}  // namespace

namespace Util {

void WriteCurBattleResultToUserDefault() {
  UserLocalData* stored = CommonContext::GetUserLocalData();
  const BattleCoordinator* battle = BattleCoordinator::Get();
  // Without a store, a battle or a user nothing is written, and an earlier result stays as it was.
  if (!stored || !battle || LobbyContext::GetMyUserId().empty()) return;
  // A battle started from character select is only a try-out.
  stored->SetBoolForKey(BattleResult::kWaitsKey,
                        CommonVars::GetInt(CommonVars::kReturnAfterBattle) != kReturnToCharacterSelect);

  BattleResult result;
  // `score` is a pointer to a member, so each row of kPhases names the field that takes the score
  // of its phase. A further phase needs a row there and a field in BattleResult.
  for (const auto& [phase, score] : kPhases) result.*score = *BattleContext::GetLastPhaseScoreData(phase);
  result.total.ReadFromCommonVars();
  result.is_raid = CommonVars::GetBool(CommonVars::kBossBattle);
  result.perfect_game_combination_no = GetPerfectGameEmblem(*battle);
  result.play_battle_type = CommonVars::GetInt(CommonVars::kPlayType);
  result.boss_sv_no = CommonVars::GetInt(CommonVars::kBossNumber);
  result.gold = CommonVars::GetInt(CommonVars::kGold);
  result.quest_progress_update = GetQuestProgress(*battle);
  result.use_random_card = Me().GetUseRandomCard();
  const auto& cards = BattleContext::GetBattleInitData().card_skills;
  result.card1 = {cards[0].card_no, cards[0].grade};
  result.card2 = {cards[1].card_no, cards[1].grade};
  result.card3 = {cards[2].card_no, cards[2].grade};
  // Without a clear, stage_grade keeps the default of BattleResult.
  if (CommonVars::GetBool(CommonVars::kStageCleared)) result.stage_grade = battle->GetStageGrade();

  std::string text;
  result.WriteTo(text);
  stored->SetStringForKey(BattleResult::kKey, text);
  stored->FlushInBackground();
}

}  // namespace Util
