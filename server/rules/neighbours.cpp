/*
 * Makes up the other people of the game from their ids. WhoIs gives a person's rank, skill and
 * habits, FlightsOf rolls the whole week from them, and FlownBy shows as much of it as has
 * happened by a given time. MakeNeighbour fills the rows of a new player once, and UpdateNeighbour
 * brings his scores up to the present. The dice are seeded with the id, so people and flights
 * needn't be stored; adding or reordering rolls changes everybody who is made up.
 */
#include "server/rules/neighbours.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <limits>

#include "server/rules/bosses.h"
#include "server/rules/cards.h"
#include "server/rules/magic_stones.h"

namespace loopback {
namespace {

constexpr int kFirstLeaguePilot = 70'000;
constexpr int kPilotsOfALeague = 1000;
constexpr char kUpdated[] = "updated";  // a neighbour's note: for which moment the rows hold

// Each league's pilots are five ranks above those of the one before.
Neighbour MakeLeaguePilot(int number, Random& dice) {
  // Number 72,005 gives 2,005 / 1,000 = league 2, with ranks from 8 to 14.
  const int league = (number - kFirstLeaguePilot) / kPilotsOfALeague;
  return {.rank = dice.Between(5 * league - 2, 5 * league + 4), .flights = dice.Between(2, 18)};
}

// Whom a player called back is there again after a day or two; not everybody returns.
int BackSince(Game& game, const std::string& id) {
  constexpr int kNever = std::numeric_limits<int>::max();
  int called = kNever;
  for (const auto& [playerId, ignored] : game.people.All()) {
    PlayerRow call = game.people.Find(playerId)->FindWhere("tbl_comeback_invite", "friend_user_id", id);
    // When several players called the same neighbour, the earliest invitation counts.
    if (call) called = std::min(called, call.Int("invite_time"));
  }
  // An id whose seed is divisible by 4 stays away for good. The largest int lies after each
  // flight, so FlownBy then counts none.
  if (called == kNever || SeedOf(id) % 4 == 0) return kNever;
  // Half a day plus less than one day more, fixed by the id, so the moment doesn't shift between
  // calls.
  return called + Clock::kDay / 2 + static_cast<int>(SeedOf(id) % Clock::kDay);
}

// What somebody of this rank reaches: a phase is worth 1,500 points and 500 for each one before.
int UsualScore(int rank) {
  // Rank 10 gives 9 phases and 13,500 + 20,250 = 33,750. From rank 26 on the limit of 20 phases
  // holds the score at 130,000.
  const double phases = std::min(20.0, 2 + rank * 0.7);
  return static_cast<int>(1500 * phases + 250 * phases * phases);
}

// Each has a favourite spirit that wears a magic stone.
int FindFavourite(const Game& game, const std::string& id) {
  const auto& kinds = game.content.Get("magic_stone_total").Rows();
  // The number in the id picks the kind, so the favourite stays the same as long as the table
  // does.
  return kinds.empty() ? 0 : kinds[static_cast<unsigned>(std::atoi(id.c_str())) % kinds.size()].Int("idx");
}

void WearStone(Game& game, Player& player, PlayerRow card, int rank, Random& dice) {
  // Rank 7 wears a stone of rank 3; from rank 9 on it is the highest, 4.
  const int stoneRank = std::min(kHighestStoneRank, 1 + rank / 3);
  PlayerRow stone = DrawMagicStone(game, player, card.Int("idx"), stoneRank, dice);
  stone.Set("attached", 1);
  // The stone is marked as attached and the card holds its key; both sides have to be set
  // together.
  card.Set("magicstone_no", stone.Key());
}

void GiveDeck(Game& game, Player& player, int rank, Random& dice) {
  const int favourite = FindFavourite(game, player.Id());
  int cards[3];
  int grades[3];
  for (int i = 0; i < 3; ++i) {
    const std::vector<int> spirits = DrawableCards(game.content, 1 << i);
    std::vector<int> choice;  // without one of two elements that stands there already
    std::copy_if(spirits.begin(), spirits.end(), std::back_inserter(choice),
                 [&](int no) { return !player.FindWhere("tbl_card", "idx", no); });
    // If each spirit of this element is already in the deck, one may stand there twice rather than
    // leave the choice empty.
    if (choice.empty()) choice = spirits;
    const bool isFavourite = std::find(choice.begin(), choice.end(), favourite) != choice.end();
    const int no = isFavourite ? favourite : dice.OneOf(choice);
    // Rank 16 draws from 1 to 4; grade 5 becomes possible at rank 24.
    grades[i] = std::min(5, dice.Between(1, 2 + rank / 8));
    GiveCard(game, player, no, grades[i]);
    PlayerRow card = player.FindWhere("tbl_card", "idx", no);
    AddCardExp(game, card, game.content.Get("card_level").Find(rank).Int("exp", rank * 50), rank);
    if (isFavourite) WearStone(game, player, card, rank, dice);
    cards[i] = card.Key();
  }
  player.SetRow("tbl_card_slot", 1,
                {{"slot1_card_no", cards[0]},
                 {"slot1_card_grade", grades[0]},
                 {"slot2_card_no", cards[1]},
                 {"slot2_card_grade", grades[1]},
                 {"slot3_card_no", cards[2]},
                 {"slot3_card_grade", grades[2]}});
}

}  // namespace

unsigned SeedOf(const std::string& text) {
  unsigned seed = 2166136261u;
  // Unsigned arithmetic wraps around on overflow, so this is well defined and the same text gives
  // the same seed in each run. The letters are unsigned so that bytes above 127 don't turn
  // negative.
  for (unsigned char letter : text) seed = (seed ^ letter) * 16777619u;
  return seed;
}

Neighbour WhoIs(Game& game, const std::string& id) {
  const ContentTable& table = game.content.Get("neighbour");
  const int number = std::atoi(id.c_str());
  // A person from the table is taken as written there; row number 0 means that there is none, and
  // the person is rolled below.
  if (const ContentRow& row = table.Find(number); row.No() != 0) {
    // With 0 each flight counts. Only those marked as away depend on an invitation.
    const int since = row.Int("away") ? BackSince(game, id) : 0;
    return {id, row.Text("name"), row.Int("rank", 1), row.Int("flights"), row.Int("skill", 100), since};
  }
  Random dice(SeedOf(id));
  const bool isInLeague = number > kFirstLeaguePilot && number < kFirstLeaguePilot + 6 * kPilotsOfALeague;
  Neighbour somebody = isInLeague ? MakeLeaguePilot(number, dice)
                                  : Neighbour{.rank = dice.Between(3, 25), .flights = dice.Between(3, 20)};
  somebody.id = id;
  somebody.skill = dice.Between(75, 125);
  // The number tells those of one name apart.
  somebody.name =
      (table.Rows().empty() ? "Pilot" : dice.OneOf(table.Rows()).Text("name")) + std::to_string(number % 100);
  return somebody;
}

std::vector<std::string> PlatformFriends(const Content& content) {
  std::vector<std::string> ids;
  for (const ContentRow& row : content.Get("neighbour").Rows()) {
    if (row.Int("platform")) ids.push_back(std::to_string(row.No()));
  }
  return ids;
}

std::vector<std::string> Strangers(const Content& content, int rank) {
  std::vector<const ContentRow*> rows;
  for (const ContentRow& row : content.Get("neighbour").Rows()) {
    if (!row.Int("platform")) rows.push_back(&row);
  }
  // Nearest rank first: for a player of rank 10, rank 9 comes before rank 12. Equal distances keep
  // the order of the table.
  std::stable_sort(rows.begin(), rows.end(), [rank](const ContentRow* a, const ContentRow* b) {
    return std::abs(a->Int("rank") - rank) < std::abs(b->Int("rank") - rank);
  });
  std::vector<std::string> ids;
  for (const ContentRow* row : rows) ids.push_back(std::to_string(row->No()));
  return ids;
}

std::string LeaguePilot(int league, int n) {
  return std::to_string(kFirstLeaguePilot + league * kPilotsOfALeague + n);
}

std::vector<Flight> FlightsOf(const Neighbour& neighbour, int week) {
  // The week is part of the seed, so each week brings other flights, while asking again within the
  // week brings the same.
  Random dice(SeedOf(neighbour.id) + static_cast<unsigned>(week));
  // Somebody with 9 flights makes 6 to 12 in a week.
  const int count = dice.Between(neighbour.flights * 2 / 3, neighbour.flights * 4 / 3);
  std::vector<Flight> flights;
  for (int i = 0; i < count; ++i) {
    const int percent = neighbour.skill * dice.Between(45, 115) / 100;
    // Rank 10 at 83 percent: 33,750 / 100 = 337, times 83 = 27,971, stored below as 27,970.
    const int score = UsualScore(neighbour.rank) / 100 * percent;
    const bool isEpisode2 = neighbour.rank > 12 && dice.Percent(30);
    flights.push_back({week + dice.Below(Clock::kWeek), score / 10 * 10, isEpisode2});
  }
  // FlownBy stops at the first flight that is still to come, so the order by time is required.
  std::sort(flights.begin(), flights.end(), [](const Flight& a, const Flight& b) { return a.time < b.time; });
  return flights;
}

WeekSoFar FlownBy(const Neighbour& neighbour, int week, int time) {
  WeekSoFar result;
  for (const Flight& flight : FlightsOf(neighbour, week)) {
    if (flight.time > time) break;
    // Flights before the return of somebody who was away never took place.
    if (flight.time < neighbour.since) continue;
    int& best = flight.isEpisode2 ? result.score2 : result.score;
    best = std::max(best, flight.score);
    result.lastFlight = flight.time;
  }
  return result;
}

void MakeNeighbour(Game& game, Player& player) {
  const Neighbour neighbour = WhoIs(game, player.Id());
  Random dice(SeedOf(player.Id()));
  // Comes before the play info, which needs the key of this row.
  PlayerRow character = player.AddRow("tbl_character", {{"idx", neighbour.rank > 15 ? 2 : 1}});
  player.SetRow("tbl_user_deco", 1, {{"nickname", neighbour.name}});
  // The best score is 120 percent of the usual one times skill, while a flight reaches 115 at
  // most, so no week beats it. Rank 10 with skill 100 has 33,700 * 6 / 5 = 40,440.
  player.SetRow(
      "tbl_play_info", 1,
      {{"rank", neighbour.rank},
       {"exp", game.content.Get("player_rank").Find(neighbour.rank).Int("exp", neighbour.rank * 1000)},
       {"best_score", UsualScore(neighbour.rank) / 100 * neighbour.skill * 6 / 5},
       {"character_no", character.Key()},
       {"tutorial_state", 99}});
  player.SetRow("tbl_game_option", 1,
                {{"option_kakao_message", 1}, {"option_recv_gift", dice.Percent(90) ? 1 : 0}});
  player.SetRow("tbl_weekly_league", 1, {{"league", 1}, {"last_league", 1}});
  player.SetRow("tbl_stage_friends", 1,
                {{"friend_user_id", player.Id()}, {"stage_idx", 1 + neighbour.rank * 2 / 3}});
  GiveDeck(game, player, neighbour.rank, dice);
}

void UpdateNeighbour(Game& game, Player& player) {
  const int now = game.clock.Now();
  const int week = game.clock.WeeklyId();
  // The rows hold for one moment of the clock; a second call at that moment has nothing to do.
  if (player.Note(kUpdated) == now) return;
  player.SetNote(kUpdated, now);

  const Neighbour neighbour = WhoIs(game, player.Id());
  const WeekSoFar flown = FlownBy(neighbour, week, now);
  int lastFlight = flown.lastFlight;
  // Early in the week there may be no flight yet, so last week's is looked up, all of which lies
  // in the past.
  if (lastFlight == 0) lastFlight = FlownBy(neighbour, week - Clock::kWeek, now).lastFlight;
  // Nobody flew in either week: take 8 days ago, or 40 for somebody still away, so that he looks
  // long absent.
  if (lastFlight == 0) lastFlight = now - (neighbour.since > now ? 40 : 8) * Clock::kDay;

  player.One("tbl_play_info").Set("last_play_time", lastFlight);
  PlayerRow score = player.One("tbl_weekly_score");
  // Week and scores are replaced together, even by 0, so last week's scores don't pass for this
  // week's.
  score.Set("weekly_id", week);
  score.Set("score", flown.score);
  score.Set("score2", flown.score2);
  FindBossForNeighbour(game, player);
  player.TakeChanges();
}

}  // namespace loopback
