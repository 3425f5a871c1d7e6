/*
 * Works out wings when they are asked for, without a timer: a row holds a count and a time, and
 * CountWings adds what has grown since. AddWings writes that growth down before it applies a
 * change, and SpendWing checks the count before it takes one through AddWings.
 */
#include "server/rules/wings.h"

#include <algorithm>

namespace loopback {
namespace {

struct Kind {
  const char* table;
  const char* count;
  const char* refreshTime;
  const char* most;
  const char* period;
};

// The rows stand in the order of the Wing values, which serve as the index.
const Kind& KindOf(Wing wing) {
  static constexpr Kind kKinds[] = {
      {"tbl_balance", "play_coin", "last_play_coin_refresh_time", "play_coin_refresh_count_max",
       "play_coin_refresh_time"},
      {"tbl_playcoin", "wing_insane", "wing_insane_refresh_time", "wing_insane_refresh_count_max",
       "wing_insane_refresh_time"},
      {"tbl_playcoin", "wing_stage", "wing_stage_refresh_time", "wing_stage_refresh_count_max",
       "wing_stage_refresh_time"},
  };
  return kKinds[static_cast<int>(wing)];
}

int MostWings(Game& game, Player& player, Wing wing) {
  const Kind& kind = KindOf(wing);
  int most = game.content.Constant(kind.most);
  if (wing != Wing::kNormal) return most;
  // Only normal wings get more room from achieved card combinations.
  for (const PlayerRow& combination : player.Rows("tbl_card_combination")) {
    const ContentRow& row = game.content.Get("card_combination").Find(combination.Int("idx"));
    if (combination.Int("achieved") && row.Text("type") == "wing_increase")
      most += row.Int("type_sub_data_1");
  }
  return most;
}

int Period(Game& game, Wing wing) {
  // At least 1, because CountWings divides by it.
  return std::max(1, game.content.Constant(KindOf(wing).period));
}

}  // namespace

int CountWings(Game& game, Player& player, Wing wing) {
  const Kind& kind = KindOf(wing);
  PlayerRow row = player.One(kind.table);
  int count = row.Int(kind.count);
  int since = row.Int(kind.refreshTime);
  int most = MostWings(game, player, wing);
  // A count at or above the limit stays as it is: it neither grows nor is cut.
  if (since <= 0 || count >= most) return count;
  // With 3 of 5 wings, a period of 600 and 1500 gone, 2 have grown. A clock that was set back adds
  // none.
  return std::min(most, count + std::max(0, game.clock.Now() - since) / Period(game, wing));
}

void AddWings(Game& game, Player& player, Wing wing, int change, std::string_view operation) {
  const Kind& kind = KindOf(wing);
  PlayerRow row = player.One(kind.table);
  // What has grown back since the last change is written down first. Time that has already counted towards
  // the next wing is not lost.
  const int count = CountWings(game, player, wing);
  const int since = row.Int(kind.refreshTime);
  const int grown = count - row.Int(kind.count);
  const bool isFull = since <= 0 || count >= MostWings(game, player, wing);
  // Moves the time on by whole periods only: of 1500 gone at a period of 600, 1200 are used up and
  // 300 go on counting. When full, counting starts from now.
  row.Set(kind.refreshTime, isFull ? game.clock.Now() : since + grown * Period(game, wing));
  row.Set(kind.count, count);
  row.Add(kind.count, change, operation);
}

bool SpendWing(Call& call, Wing wing) {
  if (CountWings(call.game, call.Me(), wing) < 1) {
    call.Refuse(Refusal::kNotEnoughWings);
    return false;
  }
  AddWings(call.game, call.Me(), wing, -1);
  return true;
}

void RefillWings(Game& game, Player& player) {
  PlayerRow balance = player.One("tbl_balance");
  int most = MostWings(game, player, Wing::kNormal);
  // A count above the limit survives a refill.
  balance.Set("play_coin", std::max(most, CountWings(game, player, Wing::kNormal)));
  balance.Set("last_play_coin_refresh_time", game.clock.Now());
}

}  // namespace loopback
