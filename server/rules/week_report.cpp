#include "server/rules/week_report.h"

#include <algorithm>
#include <string>

#include "server/rules/goods.h"
#include "server/rules/new_day.h"

namespace loopback {

int WeekScore(Game& game, Player& player) {
  PlayerRow score = player.One("tbl_weekly_score");
  return score.Int("weekly_id") == game.clock.WeeklyId() ? score.Int("score") + score.Int("score2") : 0;
}

std::vector<std::string> RankByWeek(Game& game, Player& player) {
  std::vector<std::string> ids = {player.Id()};
  for (const PlayerRow& row : player.Rows("tbl_game_friend_info")) ids.push_back(row.Text("friend_user_id"));
  std::stable_sort(ids.begin(), ids.end(), [&](const std::string& a, const std::string& b) {
    return WeekScore(game, game.Meet(a)) > WeekScore(game, game.Meet(b));
  });
  return ids;
}

void ReplyWeekReport(Call& call) {
  Player& me = call.Me();
  int score = me.Note(kLastWeekScore);
  if (score == 0) return;
  me.SetNote(kLastWeekScore, 0);

  // Friends are compared by what they have done since: last week's scores are not kept.
  struct Entry {
    std::string id;
    int score;
  };
  std::vector<Entry> entries = {{me.Id(), score}};
  for (const PlayerRow& row : me.Rows("tbl_game_friend_info")) {
    std::string id = row.Text("friend_user_id");
    entries.push_back({id, WeekScore(call.game, call.game.Meet(id))});
  }
  std::stable_sort(entries.begin(), entries.end(),
                   [](const Entry& a, const Entry& b) { return a.score > b.score; });
  int rank = 1;
  while (entries[rank - 1].id != me.Id()) ++rank;

  call.Reply("last_week_my_rank", rank);
  for (int i = 0; i < 3 && i < static_cast<int>(entries.size()); ++i) {
    std::string prefix = "last_week_rank" + std::to_string(i + 1) + "_user_";
    call.Reply(prefix + "id", entries[i].id);
    call.Reply(prefix + "score", entries[i].score);
    call.ReplyAbout(entries[i].id);
  }
  Give(call.game, me, {AssetType::kGold, 0, 0, std::max(500, 3000 - 500 * rank)}, "weekly_ranking_reward");
}

void ReplyLeague(Call& call) {
  std::vector<std::string> ranking = RankByWeek(call.game, call.Me());
  auto mine = std::find(ranking.begin(), ranking.end(), call.Me().Id());
  int rank = static_cast<int>(mine - ranking.begin()) + 1;
  int total = static_cast<int>(ranking.size());
  call.Reply("last_league_rank", rank);
  call.Reply("last_league_total", total);
  call.Reply("league_rank", rank);
  call.Reply("league_total", total);
}

}  // namespace loopback
