/*
 * Builds the weekly ranking of a league from made-up pilots and the player, and keeps the player's
 * own league rows. Nothing of a table is stored: DrawPilots and FlownBy give the same result for
 * the same week, league and time, so LeagueTable can be rebuilt at each request. PlaceOf and Rises
 * then read the sorted table.
 */
#include "server/rules/leagues.h"

#include <algorithm>

#include "server/rules/neighbours.h"
#include "server/rules/week_report.h"

namespace loopback {
namespace {

constexpr int kPilots = 29;
constexpr int kCandidates = 80;
constexpr int kMostNeighbours = 8;  // known faces; the others come from elsewhere

// Neighbours fly in the league that suits their rank.
int LeagueOf(const Neighbour& neighbour) {
  // Rank 9 gives 10 / 5 = league 2; rank 3 gives 0 and is lifted to 1, rank 30 gives 6 and is held
  // at 5.
  return std::clamp((neighbour.rank + 1) / 5, 1, 5);
}

std::vector<std::string> DrawPilots(Game& game, int league, int week) {
  // Seeded by week and league alone, so the field stays the same all week.
  Random dice(static_cast<unsigned>(week / Clock::kDay + league));
  std::vector<std::string> pilots;
  for (const ContentRow& row : game.content.Get("neighbour").Rows()) {
    const std::string id = std::to_string(row.No());
    if (LeagueOf(WhoIs(game, id)) == league && dice.Percent(60)) pilots.push_back(id);
    if (pilots.size() == kMostNeighbours) break;
  }
  // The step is at most 80 / 29 = 2 and at least 1, so nobody is drawn twice.
  for (int next = 1; pilots.size() < kPilots; next += dice.Between(1, kCandidates / kPilots)) {
    pilots.push_back(LeaguePilot(league, next));
  }
  return pilots;
}

}  // namespace

std::vector<LeaguePlace> LeagueTable(Game& game, int league, int week, int time, const LeaguePlace& player) {
  std::vector<LeaguePlace> table;
  if (player.score > 0) table.push_back(player);
  for (const std::string& id : DrawPilots(game, league, week)) {
    table.push_back({id, FlownBy(WhoIs(game, id), week, time).score});
  }
  // The player was put in first and the sort is stable, so he stands before pilots with an equal
  // score.
  std::stable_sort(table.begin(), table.end(),
                   [](const LeaguePlace& a, const LeaguePlace& b) { return a.score > b.score; });
  return table;
}

int PlaceOf(const std::vector<LeaguePlace>& table, const std::string& id) {
  auto found =
      std::find_if(table.begin(), table.end(), [&](const LeaguePlace& place) { return place.id == id; });
  return found == table.end() ? 0 : static_cast<int>(found - table.begin()) + 1;
}

bool Rises(const std::vector<LeaguePlace>& table, const std::string& id) {
  const int place = PlaceOf(table, id);
  // The best third of 30: place 10 gives 30 and rises, place 11 gives 33 and stays. Place 0, a
  // player without a score, never rises.
  return place > 0 && place * 3 <= kPilots + 1;
}

void TryEnterLeague(Call& call) {
  PlayerRow league = call.Me().One("tbl_weekly_league");
  const int startLevel = call.game.content.Get("league").Find(1).Int("start_level");
  if (league.Int("league") != 0 || call.Me().One("tbl_play_info").Int("rank") < startLevel) return;
  league.Set("league", 1);
  call.Reply("league_promotion", true);
}

void KeepLeagueDeck(Player& pilot, WeeklyLeagueType league, int episode) {
  const PlayerRow deck = pilot.One("tbl_card_slot");
  for (int slot = 1; slot <= 3; ++slot) {
    // Episode 2, slot 1 has key 4 in an ordinary league and 10 in the insane one.
    const int key = (league == kInsaneLeague ? 6 : 0) + 3 * (episode - 1) + slot;  // one row a place
    const std::string field = "slot" + std::to_string(slot) + "_card_";
    const PlayerRow card = pilot.Find("tbl_card", deck.Int(field + "no"));
    // The old row goes before the slot is checked, so an empty slot doesn't keep the spirit of an
    // earlier flight.
    pilot.Find("tbl_weekly_league_card", key).Remove();
    if (!card) continue;
    pilot.SetRow("tbl_weekly_league_card", key,
                 {{"league_type", league},
                  {"normal_battle_type", episode},
                  {"slot", slot},
                  {"card_idx", card.Int("idx")},
                  {"card_grade", deck.Int(field + "grade")},
                  {"card_level", card.Int("level")}});
  }
}

void ReplyLeaguePlaces(Call& call) {
  Game& game = call.game;
  Player& me = call.Me();
  const int week = game.clock.WeeklyId();
  const PlayerRow league = me.One("tbl_weekly_league");
  const auto reply = [&](int which, int ofWeek, int score, const std::string& prefix) {
    // League 0 means none; its table is built as league 1, but place and total are still answered
    // as 0.
    const auto table = LeagueTable(game, std::max(1, which), ofWeek, game.clock.Now(), {me.Id(), score});
    call.Reply(prefix + "rank", which == 0 ? 0 : PlaceOf(table, me.Id()));
    call.Reply(prefix + "total", which == 0 ? 0 : kPilots + 1);
  };
  reply(league.Int("league"), week, me.One("tbl_weekly_score").Int("score"), "league_");
  const WeekScores last = LastWeek(game, me);
  reply(league.Int("last_league"), last.week, last.score, "last_league_");
}

}  // namespace loopback
