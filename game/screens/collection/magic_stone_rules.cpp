/*
 * Gathers the values of a rank, the name of a kind and the room for stones from the client
 * database, the shared configuration and the player's data. Nothing is kept between calls.
 */
#include "game/screens/collection/magic_stone_rules.h"

#include <algorithm>

#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"

namespace {

int GetSynthesisPrice(MagicStoneRankType rank) {
  const SharedConfig& config = SharedConfig::Get();
  switch (rank) {
    case MagicStoneRankType::kA: return config.ms_composition_a;
    case MagicStoneRankType::kS: return config.ms_composition_s;
    case MagicStoneRankType::kSS: return config.ms_composition_ss;
    // Takes kB and also each rank without a case of its own, such as kNone.
    default: return config.ms_composition_b;
  }
}

}  // namespace

MagicStoneRankData GetMagicStoneRankData(MagicStoneRankType rank) {
  const auto read = [no = static_cast<int>(rank)](const char* field) {
    return ClientDb::GetDBAttribute("magic_stone_common", no, field).ToInt();
  };
  // Designated initializers must stand in the order in which the struct declares its fields.
  return {.reinforcement = read("reinforce"),
          .basicAbilities = read("ability_basic_capacity"),
          .specialAbilities = read("ability_special_capacity"),
          .sellingPrice = read("disjoint_price"),
          .divisionPrice = read("division_price"),
          .synthesisPrice = GetSynthesisPrice(rank)};
}

std::string GetMagicStoneName(int kind) {
  return ClientDb::GetCaption(
      ClientDb::GetDBAttribute("magic_stone_total", "idx", std::to_string(kind), "name_caption").ToString());
}

int GetMagicStoneRoom() {
  const SharedConfig& config = SharedConfig::Get();
  // The limit caps what the player has bought. With a first size of 50, steps of 10, a limit of 5
  // and 7 expansions, the room is 50 + 10 * 5 = 100.
  const int expansions =
      std::min(config.ms_inventory_expansion_limit_count, Me().GetMagicStoneSummonData().expand);
  return config.ms_inventory_initial_size + config.ms_inventory_expansion_size * expansions;
}

int GetFreeMagicStoneRoom() {
  // Falls below zero when he has more stones than room: 100 places and 103 stones give -3.
  return GetMagicStoneRoom() - static_cast<int>(Me().GetMagicStoneDataList().size());
}

bool CanExpandMagicStoneRoom() {
  return Me().GetMagicStoneSummonData().expand < SharedConfig::Get().ms_inventory_expansion_limit_count;
}
