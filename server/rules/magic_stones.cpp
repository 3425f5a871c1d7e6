/*
 * Rolls new magic stones and counts the pieces and the free room for stones. GiveMagicStone
 * settles the kind and passes the game's dice to DrawMagicStone, which collects fitting abilities
 * through AbilitiesOf, draws among them and adds the row. Neither looks at the room left, so a
 * caller who cares has to ask FreeStoneSlots before.
 */
#include "server/rules/magic_stones.h"

#include <algorithm>
#include <string>
#include <vector>

namespace loopback {
namespace {

constexpr int kAbilitySlots = 3;
constexpr int kHighestAbilityLevel = 10;

// The rows of "magic_stone_ability" that a kind can have: basic ones (type 1) of its rank, or special ones
// (type 2), which have no rank.
std::vector<int> AbilitiesOf(const Content& content, int kind, int rank, int type) {
  const ContentRow& stone = content.Get("magic_stone_total").FindWhere("idx", std::to_string(kind));
  std::vector<int> abilities;
  for (int i = 1; i <= 7; ++i) {
    abilities.push_back(
        stone.Int((type == 1 ? "basic_ability_" : "special_ability_") + std::to_string(i) + "_no"));
  }
  std::vector<int> rows;
  for (const ContentRow& row : content.Get("magic_stone_ability").Rows()) {
    const int ability = row.Int("ability_no");
    // Unused ability columns may hold 0, so rows with ability 0 are left out, or they would match.
    // The rank is compared for type 1 only.
    if (ability > 0 && row.Int("ability_type") == type && (type != 1 || row.Int("rank_type") == rank) &&
        std::find(abilities.begin(), abilities.end(), ability) != abilities.end()) {
      rows.push_back(row.No());
    }
  }
  return rows;
}

int AnyKind(Game& game) {
  std::vector<int> kinds;
  for (const ContentRow& row : game.content.Get("magic_stone_total").Rows()) kinds.push_back(row.Int("idx"));
  return kinds.empty() ? 1 : game.random.OneOf(kinds);
}

}  // namespace

PlayerRow GiveMagicStone(Game& game, Player& player, int kind, int rank, std::string_view operation) {
  return DrawMagicStone(game, player, kind > 0 ? kind : AnyKind(game), rank, game.random, operation);
}

PlayerRow DrawMagicStone(Game& game, Player& player, int kind, int rank, Random& dice,
                         std::string_view operation) {
  // Done before the lookup, so that the row of common values and the stored grade agree: rank 9
  // becomes 4, rank 0 becomes 1.
  rank = std::clamp(rank, 1, kHighestStoneRank);

  const ContentRow& common = game.content.Get("magic_stone_common").Find(rank);
  std::vector<int> abilities;
  // Basic abilities come first and special ones get the slots that remain: with capacities of 2
  // and 2 and enough choice, the stone has two basic and one special.
  for (int type : {1, 2}) {
    std::vector<int> choice = AbilitiesOf(game.content, kind, rank, type);
    int count = type == 1 ? common.Int("ability_basic_capacity", 1) : common.Int("ability_special_capacity");
    for (int i = 0; i < count && !choice.empty() && abilities.size() < kAbilitySlots; ++i) {
      auto drawn = choice.begin() + dice.Below(static_cast<int>(choice.size()));
      abilities.push_back(*drawn);
      // A drawn ability leaves the choice, so a stone doesn't get the same row twice.
      choice.erase(drawn);
    }
  }
  // Fills the slots left over with 0, which means no ability; level() then gives 0 without a roll.
  abilities.resize(kAbilitySlots);
  auto level = [&](int slot) { return abilities[slot] ? dice.Between(0, kHighestAbilityLevel) : 0; };
  return player.AddRow("tbl_magicstone",
                       {{"idx", kind},
                        {"grade", rank},
                        {"opt1", abilities[0]},
                        {"v11", level(0)},
                        {"v12", level(0)},
                        {"opt2", abilities[1]},
                        {"v21", level(1)},
                        {"v22", level(1)},
                        {"opt3", abilities[2]},
                        {"v31", level(2)},
                        {"v32", level(2)}},
                       operation);
}

void GivePieces(Game& game, Player& player, int count, std::string_view operation) {
  PlayerRow stones = player.One("tbl_magicstone_conf");
  int most = game.content.Constant("ms_inventory_piece_limit_size");
  // With a limit of 100 and 95 pieces owned, a gift of 10 adds 5. Whoever is already above the
  // limit gets 0 and loses nothing.
  stones.Add("piece", std::max(0, std::min(count, most - stones.Int("piece"))), operation);
}

int FreeStoneSlots(Game& game, Player& player) {
  int expansions = player.One("tbl_magicstone_conf").Int("expand");
  int size = game.content.Constant("ms_inventory_initial_size") +
             game.content.Constant("ms_inventory_expansion_size") * expansions;
  // Can be negative when more stones were given than there is room for.
  return size - static_cast<int>(player.Rows("tbl_magicstone").size());
}

}  // namespace loopback
