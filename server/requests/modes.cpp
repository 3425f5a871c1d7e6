// The special battle modes and the leagues.

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "server/catalogue.h"
#include "server/rules/bosses.h"
#include "server/rules/leagues.h"
#include "server/rules/rewards.h"

namespace loopback {
namespace {

void BossList(Call& call) {
  std::map<int, std::string> finders;
  for (const std::string& id : BossFinders(call.Me())) {
    for (const PlayerRow& boss : call.game.Meet(id).Rows("tbl_boss")) {
      LetNeighboursFight(call.game, call.game.Meet(id), boss);
      finders.emplace(boss.Key(), id);
    }
    call.ReplyAbout(id);
  }
  ForgetFights(call.game, call.Me());
  call.Reply("boss_no_user_id_pairs", finders);
}

void BossPlayList(Call& call) {
  int bossNo = call.Int("boss_no");
  std::vector<std::string> players = BossFighters(call.game, call.Me(), bossNo);
  for (const std::string& id : players) call.ReplyAbout(id);
  call.Reply("boss_no", bossNo);
  call.Reply("user_id_list", players);
}

// Five kinds for the days of work; at the weekend any of them may come, and the player sees which.
void TodayBattleType(Call& call) {
  const Clock& clock = call.game.clock;
  const bool isWeekend = clock.Weekday() >= 5;
  call.Reply("today_battle_type", isWeekend ? clock.WeeklyId() / Clock::kWeek % 5 + 1 : clock.Weekday() + 1);
  call.Reply("end_time", call.game.clock.DailyId() + Clock::kDay);
  call.Reply("random_battle", 0);
}

void GetStage(Call& call) {
  if (call.Me().Rows("tbl_stage").empty()) OpenStage(call.game, call.Me(), 1);
}

void LeagueRankList(Call& call) {
  Game& game = call.game;
  Player& me = call.Me();
  me.Clear("tbl_weekly_league_top_rank");
  const int league = std::max(1, me.One("tbl_weekly_league").Int("league"));
  const LeaguePlace mine = {me.Id(), me.One("tbl_weekly_score").Int("score")};
  for (const auto& [id, score] : LeagueTable(game, league, game.clock.WeeklyId(), game.clock.Now(), mine)) {
    me.AddRow("tbl_weekly_league_top_rank", {{"user_id", id}, {"total", score}, {"score", score}});
    if (id != me.Id()) KeepLeagueDeck(game.Meet(id), league, 1);
    call.ReplyAbout(id);
  }
  ReplyLeaguePlaces(call);
}

int InsaneScore(Player& player, int type) {
  return player.FindWhere("tbl_weekly_score_insane", "score_type", type).Int("score");
}

void LeagueInsaneRankList(Call& call) {
  call.Me().Clear("tbl_weekly_league_insane_top_rank");
  int rank = 1;
  int total = 0;
  for (const std::string& id : BossFinders(call.Me())) {
    Player& player = call.game.Meet(id);
    int score = InsaneScore(player, 1);
    int score2 = InsaneScore(player, 2);
    if (score + score2 == 0) continue;
    ++total;
    if (score + score2 > InsaneScore(call.Me(), 1) + InsaneScore(call.Me(), 2)) ++rank;
    call.Me().AddRow("tbl_weekly_league_insane_top_rank",
                     {{"user_id", id}, {"total", score + score2}, {"score", score}, {"score2", score2}});
    call.ReplyAbout(id);
  }
  call.Reply("last_update", call.game.clock.Now());
  call.Reply("league_insane_rank", total == 0 ? 0 : rank);
  call.Reply("league_insane_total", total);
}

constexpr Route kRoutes[] = {
    {"/api/boss_list.php", BossList},
    {"/api/boss_play_list.php", BossPlayList},
    {"/api/today_battle_type.php", TodayBattleType},
    {"/api/get_stage.php", GetStage},
    {"/api/league_rank_list.php", LeagueRankList},
    {"/api/league_insane_rank_list.php", LeagueInsaneRankList},
};

}  // namespace

std::span<const Route> ModeRoutes() {
  return kRoutes;
}

}  // namespace loopback
