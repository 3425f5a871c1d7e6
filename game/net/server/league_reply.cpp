/*
 * Moves the ranking fields of a server reply into the lobby context and the player's data. A
 * field's presence decides what is read, so replies of different kinds can go through the same
 * functions.
 */
#include "game/net/server/league_reply.h"

#include "game/app/util_json.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

namespace {
constexpr int kInsaneLeagueNo = 100;
}

void SetLeagueInfoFromReply(const rapidjson::Value& reply) {
  LobbyContext::SetLeagueInfo(
      Util::GetJsonInt(reply, "last_league_rank"), Util::GetJsonInt(reply, "last_league_total"),
      Util::GetJsonInt(reply, "league_rank"), Util::GetJsonInt(reply, "league_total"));
}

void ReadWeeklyScoreAndLeague(const rapidjson::Value& reply) {
  if (reply.HasMember("last_week_my_rank")) LobbyContext::MakeLastWeekScoreInfo(reply);
  // SetLeagueInfoFromReply writes all four numbers at once, so it runs only when the reply has
  // league results.
  if (reply.HasMember("last_league_rank")) {
    LobbyContext::MakeLastWeekLeagueRankingInfo(reply);
    SetLeagueInfoFromReply(reply);
  }
  // The presence of the field alone sets the flag; its value isn't read.
  if (reply.HasMember("league_promotion")) LobbyContext::SetLeaguePromotionFlag(true);
}

bool ReadInsaneLeague(const rapidjson::Value& reply) {
  UserData& me = *LobbyContext::GetMyUserData();
  // Below the starting rank nothing is touched. With a start_level of 30, rank 29 returns false
  // and rank 30 goes on.
  if (me.GetRank() < ClientDb::GetDBAttribute("league", kInsaneLeagueNo, "start_level").ToInt()) return false;
  WeeklyInsaneInfo& info = me.GetWeeklyInsaneInfo();
  if (reply.HasMember("last_league_insane_rank")) {
    info.lastRank = Util::GetJsonInt(reply, "last_league_insane_rank");
    info.lastWeekRewardNotice = true;
    info.lastUpdate = 0;
    // Cleared before the lookup, so that no earlier week's rewards stay in the list.
    info.lastWeekRewards.clear();
    me.FindAsset("weekly_insane_reward", info.lastWeekRewards);
  }
  if (reply.HasMember("last_league_insane_total")) {
    info.lastTotal = Util::GetJsonInt(reply, "last_league_insane_total");
  }
  return true;
}
