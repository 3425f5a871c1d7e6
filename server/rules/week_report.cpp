/*
 * Turns a player's week and pays what the last one earned. BeginWeek copies the ended week's
 * scores into notes of the player, settles the league and clears the counters. ReplyWeekReport
 * later reads those notes through LastWeek, ranks the player among friends and in the league he
 * flew in, and gives the prizes. The has_week_report note joins the two: the first sets it and the
 * second clears it.
 */
#include "server/rules/week_report.h"

#include <algorithm>
#include <string>
#include <vector>

#include "server/rules/goods.h"
#include "server/rules/leagues.h"
#include "server/rules/neighbours.h"

namespace loopback {
namespace {

// Notes of a player
constexpr char kWeek[] = "last_week";  // the last one that has ended for the player, and its scores
constexpr char kScore[] = "last_week_score";
constexpr char kScore2[] = "last_week_score2";
constexpr char kHasReport[] = "has_week_report";

void ReplyTop3(Call& call, const std::vector<LeaguePlace>& table, const std::string& prefix,
               const std::string& id, const std::string& score) {
  // Counts on a table sorted best first, so the first score of 0 ends the list: 900, 0, 0 replies
  // with place 1 alone.
  for (int i = 0; i < 3 && i < static_cast<int>(table.size()); ++i) {
    if (table[i].score == 0) break;
    call.Reply(prefix + std::to_string(i + 1) + id, table[i].id);
    call.Reply(prefix + std::to_string(i + 1) + score, table[i].score);
    call.ReplyAbout(table[i].id);
  }
}

void ReportFriends(Call& call, int week) {
  Game& game = call.game;
  Player& me = call.Me();
  std::vector<LeaguePlace> table;
  // A player without points stays out of the table and gets no prize below. Friends go in even
  // with 0, where ReplyTop3 stops.
  if (const int mine = LastWeek(game, me).Total()) table.push_back({me.Id(), mine});
  for (const std::string& id : PlatformFriends(game.content)) {
    const WeekSoFar flown = FlownBy(WhoIs(game, id), week, week + Clock::kWeek);
    table.push_back({id, flown.score + flown.score2});
  }
  // The player went in first, and a stable sort keeps him ahead of friends with the same score.
  std::stable_sort(table.begin(), table.end(),
                   [](const LeaguePlace& a, const LeaguePlace& b) { return a.score > b.score; });
  const int place = PlaceOf(table, me.Id());
  call.Reply("last_week_my_rank", place);
  ReplyTop3(call, table, "last_week_rank", "_user_id", "_user_score");
  if (place == 0) return;
  // Place 1 gets 3000 gold and each further place 500 less, down to 500 from place 6 on. Medals
  // are 3, 2 and 1.
  Give(game, me, {AssetType::kGold, 0, 0, std::max(500, 3500 - 500 * place)}, "weekly_ranking_reward");
  if (place <= 3) Give(game, me, {AssetType::kMedal, 0, 0, 4 - place}, "weekly_ranking_reward");
}

// Places 1 to 4 have rewards of their own, the others share those of their band.
Asset LeagueReward(const Content& content, int league, int place, int total) {
  // The first row that fits wins, so the order of the rows matters. A band is compared without
  // dividing: with 10 percent of 50 players, place 5 fits (500 <= 500) and place 6 doesn't (600).
  for (const ContentRow& row : content.Get("league_reward").Rows()) {
    if (row.Int("league_type") != league) continue;
    const bool isPlace = row.Text("reward_sub_type_1") == "rank_reward";
    const bool fits =
        isPlace ? row.Int("reward_sub_type_2") == place : place * 100 <= row.Int("percent") * total;
    if (fits) return {ToAssetType(row.Text("asset_type")), 0, 0, row.Int("asset_quantity", 1)};
  }
  return {};
}

void ReportLeague(Call& call, int week) {
  Game& game = call.game;
  Player& me = call.Me();
  const PlayerRow league = me.One("tbl_weekly_league");
  const int last = league.Int("last_league");
  if (last == 0) return;
  // The player's own score comes from the notes, because BeginWeek has already set the live one to
  // 0.
  const auto table = LeagueTable(game, last, week, week + Clock::kWeek, {me.Id(), LastWeek(game, me).score});
  ReplyLeaguePlaces(call);
  ReplyTop3(call, table, "last_league_rank", "_user_id", "_score");
  if (league.Int("league") > last) call.Reply("league_promotion", true);
  if (const int place = PlaceOf(table, me.Id())) {
    const Asset reward = LeagueReward(game.content, last, place, static_cast<int>(table.size()));
    Give(game, me, reward, "weekly_league_reward");
  }
}

}  // namespace

WeekScores LastWeek(const Game& game, const Player& player) {
  const int latest = game.clock.WeeklyId() - Clock::kWeek;  // also when the clock was ahead
  return {std::min(player.Note(kWeek, latest), latest), player.Note(kScore), player.Note(kScore2)};
}

void BeginWeek(Game& game, Player& player) {
  PlayerRow score = player.One("tbl_weekly_score");
  const int ended = score.Int("weekly_id");
  // Within the same week this changes nothing, so it can be called again and again.
  if (ended == game.clock.WeeklyId()) return;
  // The prizes of a week that he has not been told of yet outlast one without a flight.
  const bool hasFlown = score.Int("score") + score.Int("score2") > 0;
  if (ended != 0 && (hasFlown || !player.Note(kHasReport))) {
    player.SetNote(kWeek, ended);
    player.SetNote(kScore, score.Int("score"));
    player.SetNote(kScore2, score.Int("score2"));
    player.SetNote(kHasReport, 1);

    PlayerRow league = player.One("tbl_weekly_league");
    const int current = league.Int("league");
    // Kept before any rise, so that the report ranks him in the league he flew in. League 0 has no
    // table to rise from, and 5 is the highest.
    league.Set("last_league", current);
    if (current > 0) {
      const auto table =
          LeagueTable(game, current, ended, ended + Clock::kWeek, {player.Id(), score.Int("score")});
      if (Rises(table, player.Id())) league.Set("league", std::min(current + 1, 5));
    }
  }
  // The counters may only be cleared here, after the notes and the league have used them.
  score.Set("weekly_id", game.clock.WeeklyId());
  score.Set("score", 0);
  score.Set("score2", 0);
  for (PlayerRow insane : player.Rows("tbl_weekly_score_insane")) {  // the best one of all weeks stays
    insane.Set("weekly_id", game.clock.WeeklyId());
    insane.Set("score", 0);
  }
}

void ReplyWeekReport(Call& call) {
  if (!call.Me().Note(kHasReport)) return;
  // Cleared before the prizes are given, so a second call finds nothing to pay.
  call.Me().SetNote(kHasReport, 0);
  const int week = LastWeek(call.game, call.Me()).week;
  ReportFriends(call, week);
  ReportLeague(call, week);
}

}  // namespace loopback
