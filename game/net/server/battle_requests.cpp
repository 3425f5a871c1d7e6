/*
 * Sends the requests around a battle and turns the replies into changed user data and commands for
 * the UI. A reply's rows are applied before the commands that announce it, so that listeners find
 * the new state. The final report is built from the result stored on the device, not from the
 * running battle, and that result keeps waiting until the server has settled it. Failures go
 * through the common resend or error path, and a settled but refused report leads home first.
 */
#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/battle_result.h"
#include "game/data/lobby_context.h"
#include "game/data/lobby_quest_agent.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/net/server/communicator_state.h"
#include "game/net/server/league_reply.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

// Around a battle: its start, its continuation, its report, and the quests that the lobby judges itself.

namespace {

using Util::GetJsonInt;

bool IsTrue(const rapidjson::Value& object, const char* name) {
  return Util::GetJsonBool(object, name);
}

double GetNumber(const rapidjson::Value& object, const char* name) {
  auto found = object.FindMember(name);
  // A missing field or one that isn't a number counts as 0, so IsOne is false for it, and also for
  // a JSON true.
  return found != object.MemberEnd() && found->value.IsNumber() ? found->value.GetDouble() : 0;
}

bool IsOne(const rapidjson::Value& object, const char* name) {
  return GetNumber(object, name) == 1;
}

std::vector<int> ToCounters(const BattleScoreData& score) {
  // The values travel as a bare array, so their order is part of the message and mustn't change.
  return {score.basicScore,   score.groupKillScore, score.gradeScore,  score.rGradeCount,
          score.ssGradeCount, score.sGradeCount,    score.aGradeCount, score.bGradeCount};
}

void ForgetWaitingResult() {
  if (UserLocalData* local = CommonContext::GetUserLocalData()) {
    local->SetBoolForKey(BattleResult::kWaitsKey, false);
    // Written out at once, or a killed game could find the result still waiting at its next start.
    local->Flush();
  }
}

// What a stage gave: {its number, the grade before, the grade now}; zeros when it was lost.
void PostStageResult(const rapidjson::Value& reply, int stageNo) {
  bool cleared = IsOne(reply, "stage_clear");
  int stage = 0, before = 0, now = 0;
  const rapidjson::Value* reward = Util::GetJsonObject(reply, "stage_reward");
  // The reward names the stage and both grades, so the reply is preferred to what is known
  // locally.
  if (cleared && reward) {
    stage = GetJsonInt(*reward, "stage_idx");
    before = GetJsonInt(*reward, "prev_grade");
    now = GetJsonInt(*reward, "grade");
  } else if (cleared) {
    stage = stageNo;
    // Cleared without a reward means no change: stage 12 with a known grade of 3 is reported as
    // 12, 3, 3.
    before = now = LobbyContext::GetMyUserData()->GetStageClearGrade(stageNo);
  }
  PostUiCommand(UiCommandType::kStageResultReceived, cleared, stage, before, now);
}

}  // namespace

std::span<const ServerRequest> GetBattleRequests() {
  using C = ServerCommunicator;
  // Static because the returned span only points to the table. The type ties a call of Request to
  // its path and to the method that takes the answer.
  static const ServerRequest requests[] = {
      {.type = "start_play", .path = "/api/start_play.php", .answer = &C::ResponseStartPlay},
      {.type = "continue_battle", .path = "/api/continue_battle.php", .answer = &C::ResponseContinueBattle},
      {.type = "end_play", .path = "/api/end_play.php", .answer = &C::ResponseEndPlay},
      {.type = "quest_progress_update",
       .path = "/api/update_quest_progress.php",
       .answer = &C::ResponseQuestProgressUpdate},
  };
  return requests;
}

// -- Start and continuation

void ServerCommunicator::RequestStartPlay(int bossNo, int ticketIdx, int hireFriendType,
                                          const std::string& hireFriendUserId, int todayBattleIdx,
                                          int normalBattleType, int insaneLeagueBattle, int stageIdx) {
  Params params = {{"boss_no", Util::Int2Str(bossNo)},
                   {"ticket_idx", Util::Int2Str(ticketIdx)},
                   {"hire_friend_type", Util::Int2Str(hireFriendType)},
                   {"hire_friend_user_id", hireFriendUserId},
                   {"today_battle_idx", Util::Int2Str(todayBattleIdx)},
                   {"normal_battle_type", Util::Int2Str(normalBattleType)},
                   {"insane_league_battle", Util::Int2Str(insaneLeagueBattle)}};
  // Left out for battles without a stage, rather than sent as 0.
  if (stageIdx > 0) params["stage_idx"] = Util::Int2Str(stageIdx);
  Request("start_play", params);
}

void ServerCommunicator::ResponseStartPlay(const ServerReply& reply) {
  if (!reply.ok) {
    ResendOrShowError(reply, UiCommandType::kCloseOnly);
    return;
  }
  ApplyRows(reply);
  // Stored before the command below, so the play type is already set for whoever handles the
  // start.
  CommonVars::SetInt(CommonVars::kPlayType, GetJsonInt(reply.document, "play_battle_type"));
  PostUiCommand(UiCommandType::kBattleStartAccepted, IsTrue(reply.document, "free_ticket"));
}

void ServerCommunicator::RequestContinueBattle() {
  // While another request is under way the call is dropped, not queued.
  if (!IsBusy()) Request("continue_battle", {});
}

void ServerCommunicator::ResponseContinueBattle(const ServerReply& reply) {
  if (!reply.ok) {
    ResendOrShowError(reply, UiCommandType::kCloseOnly);
    return;
  }
  ApplyRows(reply);
  // The battle may be gone by the time the reply comes.
  if (BattleCoordinator* battle = BattleCoordinator::Get()) battle->ConsumeOneOffManaRecovery(true);
}

// -- The report

void ServerCommunicator::RequestEndPlay() {
  // What is stored, never the battle itself: it may have ended with a game that was killed.
  BattleResult result;
  if (UserLocalData* local = CommonContext::GetUserLocalData()) {
    result.ReadFrom(local->GetStringForKey(BattleResult::kKey, ""));
  }
  // The shared variables are filled from the stored result too, so they are also right when the
  // report follows a restart.
  result.total.WriteToCommonVars();
  CommonVars::SetBool(CommonVars::kBossBattle, result.is_raid);
  CommonVars::SetInt(CommonVars::kBossNumber, result.boss_sv_no);

  Params params;
  SetArrayData(params, ToCounters(result.total), "total");
  const BattleScoreData& total = result.total;
  // One more than the number of graded phases: five grades give 6.
  int phases =
      total.rGradeCount + total.ssGradeCount + total.sGradeCount + total.aGradeCount + total.bGradeCount + 1;
  const struct {
    int playType, phase;
    // Refers into the result above, so the scores aren't copied and the table can't outlive this
    // function.
    const BattleScoreData& score;
    const char* key;
  } snapshots[] = {
      {kPlayNormalBattle1, 5, result.phase5, "ph5"},
      {kPlayNormalBattle1, 10, result.phase10, "ph10"},
      {kPlayNormalBattle1, 15, result.phase15, "ph15"},
      {kPlayNormalBattle1, 20, result.phase20, "ph20"},
      {kPlayNormalBattle2, 5, result.phase1005, "ph1005"},
      {kPlayNormalBattle2, 10, result.phase1010, "ph1010"},
      {kPlayNormalBattle2, 15, result.phase1015, "ph1015"},
      {kPlayNormalBattle2, 20, result.phase1020, "ph1020"},
  };
  for (const auto& snapshot : snapshots) {
    // A snapshot is sent only when its phase has been graded. For the first normal type, 11 grades
    // give 12, so "ph5" and "ph10" go out and "ph15" doesn't; with 4 grades none does, as 5 is not
    // above 5.
    if (result.play_battle_type == snapshot.playType && phases > snapshot.phase) {
      SetArrayData(params, ToCounters(snapshot.score), snapshot.key);
    }
  }
  params["gold"] = Util::Int2Str(result.gold);
  // Only whether there was a combination is sent, not its number.
  params["perfect_game"] = result.perfect_game_combination_no > 0 ? "1" : "0";
  params["stage_grade"] = Util::Int2Str(result.stage_grade);
  if (!result.quest_progress_update.empty()) params["quest_progress_update"] = result.quest_progress_update;
  if (result.use_random_card) {
    // Six numbers in a row: number and grade of each of the three cards.
    SetArrayData(params,
                 std::vector<int>{result.card1.no, result.card1.grade, result.card2.no, result.card2.grade,
                                  result.card3.no, result.card3.grade},
                 "random_card");
  }
  Request("end_play", params);
}

void ServerCommunicator::ResponseEndPlay(const ServerReply& reply) {
  // The result waits on the device until the server has counted or refused it: the next login reports it
  // again.
  const bool settled = reply.IsFromServer() && !NeedRelogin("end_play", reply.GetStatus());
  // Stands before the test for success, because a refused result has to be forgotten too;
  // otherwise each login would report it again. After a lost connection or a demand to log in
  // again it stays.
  if (settled) ForgetWaitingResult();
  if (!reply.ok) {
    // Only for a settled refusal; in the other cases the report may still succeed.
    if (settled) GoHome();  // the result page would wait for ever
    ResendOrShowError(reply, UiCommandType::kCloseOnly);
    return;
  }

  const rapidjson::Value& document = reply.document;
  const int playType = GetJsonInt(document, "play_battle_type");
  const bool stageBattle = playType == kPlayStageBattle;
  // The result page is made active first, so it is there when the rows and commands below arrive.
  UiManager::Get()->SetActiveUi(stageBattle ? UiId::kInfiniteFlightBattleResultPageUi
                                            : UiId::kBattleResultPageUi);
  ApplyRows(reply);

  const bool bossBattle = IsTrue(document, "is_boss_battle");
  // A battle against a boss doesn't announce another one, whatever the reply says.
  const bool bossAppeared = !bossBattle && IsTrue(document, "boss_occur");
  const int playData = GetJsonInt(document, "play_battle_data");
  UserData& me = *LobbyContext::GetMyUserData();
  me.SetCompletedQuestList(Util::GetJsonInts(document, "completed_quest_idx_array"));

  if (bossAppeared) PostUiCommand(UiCommandType::kBossAppeared);
  if (stageBattle) {
    // In a stage battle the play data is the stage's number, used when the reply has no reward.
    PostStageResult(document, playData);
  } else {
    int wings = 0, refreshTime = 0;
    // Fills both variables with the values from before the rank-up, for the page to start from.
    me.GetBeforeRankupAboutWingCountValue(wings, refreshTime);
    PostUiCommand(UiCommandType::kShowWingsBeforeRankUp, wings, refreshTime);
  }
  // Fields that don't fit the kind of battle go out as 0 or false even if the reply has them. The
  // event multipliers default to 1, so a missing one changes nothing.
  PostUiCommand(UiCommandType::kBattleResultReceived, bossBattle,
                bossBattle ? GetJsonInt(document, "damage_to_boss") : 0,
                bossBattle && IsTrue(document, "time_over"),
                stageBattle ? 0 : GetJsonInt(document, "random_battle_reward_random_selection_no"),
                GetJsonInt(document, "gold_bonus_event_multiplier", 1),
                GetJsonInt(document, "exp_bonus_event_multiplier", 1), GetJsonInt(document, "boss_idx"),
                bossBattle ? GetJsonInt(document, "boss_hp") : 0, playType, playData,
                static_cast<float>(GetNumber(document, "score_multiplier")), IsOne(document, "exp_x2"),
                IsOne(document, "gold_x2"), IsOne(document, "reward_x2"));

  ReadWeeklyScoreAndLeague(document);
  // The league is read first in any case; the notice is set only if that worked and the server
  // says it has opened.
  if (ReadInsaneLeague(document) && IsOne(document, "insane_open"))
    me.GetWeeklyInsaneInfo().openNotice = true;
  // The battle may have changed the rankings, so both lists count as not yet requested.
  LobbyContext::SetRequestedWeeklyInsaneRankingList(false);
  LobbyContext::SetRequestedWeeklyLeagueRankingList(false);
}

// A login that went straight to the report has its second half still to come, which leads home too.
void ServerCommunicator::GoHome() {
  // Before the second half of the login is done, opening the home page directly would skip it.
  if (state_->postLoginDone) {
    UiManager::Get()->SetActiveUi(UiId::kHomePageMainUi);
  } else {
    RequestPostLogin();
  }
}

// -- Quests that the lobby judges

void ServerCommunicator::RequestQuestProgressUpdate() {
  const auto& agents = LobbyContext::GetQuestAgentList();
  // Without agents there is nothing to report, and no request is sent.
  if (agents.empty()) return;
  const UserData::Table* quests = LobbyContext::GetMyUserData()->GetTable("tbl_quest");
  rapidjson::StringBuffer json;
  rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(json);
  writer.StartArray();
  for (const auto& agent : agents) {
    // The agent's quest number is matched against "idx", while the message carries the record's
    // "no"; the two mustn't be mixed up.
    const UserData::Record* quest = quests ? quests->FindRecord("idx", agent->GetQuestNo()) : nullptr;
    // An agent whose quest isn't in the table is left out. If that happens to all, an empty array
    // is still sent.
    if (!quest) continue;
    writer.StartObject();
    writer.Key("no");
    writer.Int(quest->GetInt("no"));
    writer.Key("progress");
    writer.Int(agent->GetProgress());
    writer.EndObject();
  }
  writer.EndArray();
  // The array travels as JSON text inside a single parameter.
  Request("quest_progress_update", {{"quest_progress_update", json.GetString()}});
}

void ServerCommunicator::ResponseQuestProgressUpdate(const ServerReply& reply) {
  if (!reply.ok) {
    ResendOrShowError(reply, UiCommandType::kCloseOnly);
    return;
  }
  ApplyRows(reply);
  // Set after the rows, and kept apart from the list of quests completed in battle.
  LobbyContext::GetMyUserData()->SetCompletedLobbyQuestList(
      Util::GetJsonInts(reply.document, "completed_quest_idx_array"));
}
