/*
 * Decides league quests on the client from table "quest" and the player's last weekly result.
 * Create picks the kind of agent from the row's condition but does not call Init, which has to run
 * before Update, since the league and both limits are 0 until then. Update reports a reached goal
 * through SetProgress.
 */
#include "game/data/lobby_quest_agent.h"

#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

std::unique_ptr<LobbyQuestAgent> LobbyQuestAgent::Create(int questNo, int progress, int recvTime) {
  using Kind = LeagueQuestAgent;
  const std::string condition = ClientDb::GetDBAttribute("quest", questNo, "condition_type").ToString();
  if (condition == "league_rank") return std::make_unique<Kind>(Kind::kRank, questNo, progress, recvTime);
  if (condition == "league_per")
    return std::make_unique<Kind>(Kind::kPercentage, questNo, progress, recvTime);
  return nullptr;
}

void LobbyQuestAgent::SetProgress(int progress) {
  // Once raised the flag stays: going from 0 to 1 and back to 0 still counts as changed.
  changed_ = changed_ || progress != progress_;
  progress_ = progress;
}

void LeagueQuestAgent::Init() {
  league_ = ClientDb::GetDBAttribute("quest", GetQuestNo(), "condition_sub_data_1").ToInt();
  // One column holds the limit of either kind, so it is read both ways and type_ picks one in
  // Update.
  DBAttribute limit = ClientDb::GetDBAttribute("quest", GetQuestNo(), "condition_sub_data_2");
  rankLimit_ = limit.ToInt();
  percentageLimit_ = limit.ToFloat();
}

void LeagueQuestAgent::Update() {
  // A quest that came after the league ended is not decided by it.
  if (GetRecvTime() > LobbyContext::GetLastWeeklyLeagueEndTime()) return;
  int rank = 0, total = 0, unused = 0;
  UserData& me = *LobbyContext::GetMyUserData();
  if (league_ == kInsaneLeague) {
    rank = me.GetWeeklyInsaneInfo().lastRank;
    total = me.GetWeeklyInsaneInfo().lastTotal;
  } else if (league_ <= me.GetLastWeeklyLeagueType()) {
    LobbyContext::GetLeagueInfo(rank, total, unused, unused);
  }
  // Both are still 0 when the player's league was below the quest's.
  if (rank <= 0 || total <= 0) return;
  // Multiplied, not divided: 15 % of 100 players is the fifteenth, to the last digit.
  const bool isInTop = static_cast<float>(rank) * 100 <= percentageLimit_ * static_cast<float>(total);
  if (type_ == kRank ? rank <= rankLimit_ : isInTop) SetProgress(1);
}
