#include "server/game.h"

#include "server/rules/bosses.h"
#include "server/rules/cards.h"

namespace loopback {
namespace {

constexpr const char* kNames[] = {"Mira", "Tobin",  "Suna", "Kestrel", "Ahri",
                                  "Bram", "Linnea", "Jun",  "Odile",   "Pax"};

// The same id is the same person after every start of the server.
unsigned SeedOf(const std::string& id) {
  unsigned seed = 2166136261u;
  for (unsigned char letter : id) seed = (seed ^ letter) * 16777619u;
  return seed;
}

void MakeNeighbour(Game& game, Player& neighbour) {
  Random dice(SeedOf(neighbour.Id()));
  int rank = dice.Between(3, 25);
  PlayerRow character = neighbour.AddRow("tbl_character", {{"idx", 1}});
  neighbour.SetRow("tbl_user_deco", 1, {{"nickname", kNames[dice.Below(std::size(kNames))]}});
  neighbour.SetRow("tbl_play_info", 1,
                   {{"rank", rank},
                    {"exp", game.content.Get("player_rank").Find(rank).Int("exp", rank * 1000)},
                    {"last_play_time", game.clock.Now() - dice.Between(600, 2 * Clock::kDay)},
                    {"best_score", rank * dice.Between(3000, 9000)},
                    {"character_no", character.Key()},
                    {"tutorial_state", 99}});
  neighbour.SetRow("tbl_game_option", 1, {{"option_kakao_message", 1}, {"option_recv_gift", 1}});
  neighbour.SetRow("tbl_weekly_league", 1, {{"league", 1}, {"last_league", 1}});
  neighbour.SetRow("tbl_weekly_score", 1,
                   {{"weekly_id", game.clock.WeeklyId()}, {"score", rank * dice.Between(2000, 6000)}});
  neighbour.SetRow("tbl_stage_friends", 1,
                   {{"friend_user_id", neighbour.Id()}, {"stage_idx", dice.Between(1, 8)}});

  int cards[3];
  int grades[3];
  for (int i = 0; i < 3; ++i) {
    int no = dice.OneOf(DrawableCards(game.content, 1 << i));
    grades[i] = dice.Between(1, 2 + rank / 10);
    GiveCard(game, neighbour, no, grades[i]);
    PlayerRow card = neighbour.FindWhere("tbl_card", "idx", no);
    AddCardExp(game, card, rank * 50, rank);
    cards[i] = card.Key();
  }
  neighbour.SetRow("tbl_card_slot", 1,
                   {{"slot1_card_no", cards[0]},
                    {"slot1_card_grade", grades[0]},
                    {"slot2_card_no", cards[1]},
                    {"slot2_card_grade", grades[1]},
                    {"slot3_card_no", cards[2]},
                    {"slot3_card_grade", grades[2]}});
  if (dice.Percent(40)) SummonBoss(game, neighbour);  // somebody always needs help
  neighbour.TakeChanges();
}

}  // namespace

Game::Game(const Options& options)
    : options(options),
      content(options.content),
      people(options.players),
      clock(options.clock),
      random(options.seed ? *options.seed : std::random_device()()) {}

Player& Game::Meet(const std::string& id) {
  if (Player* player = people.Find(id)) return *player;
  auto [neighbour, isNew] = neighbours_.try_emplace(id, id);
  if (isNew) MakeNeighbour(*this, neighbour->second);
  return neighbour->second;
}

const std::vector<std::string>& Game::NeighbourIds() {
  static const std::vector<std::string> kIds = {"900001", "900002", "900003", "900004",
                                                "900005", "900006", "900007", "900008"};
  return kIds;
}

}  // namespace loopback
