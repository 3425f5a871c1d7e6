/*
 * Fills an emblem's data from its database row, turning the type's text into the enum by its
 * position in a name table. The five value columns are read only when the type is known.
 */
#include "game/battle/card_combination_data.h"

#include <algorithm>
#include <iterator>

#include "game/app/util_text.h"
#include "game/data/client_db.h"

namespace {

constexpr const char* kTypes[] = {
    "get_gold_per_friend_elemental",
    "get_gold_per_elemental",
    "bomb_on_damaged",
    "spawn_gold_on_time_bonus",
    "fire_skill_grade_up",
    "water_skill_grade_up",
    "light_skill_grade_up",
    "burn_death_spawn",
    "freeze_death_spawn",
    "freeze_death_spawn_two",
    "light_accumulative_spawn",
    "one_plus_one",
    "fire_attack_superposition",
    "water_attack_superposition",
    "light_attack_superposition",
    "friend_elemental_probability_increase",
    "perfect_game",
    "burn_accumulative_spawn",
};
// Catches a type that was added on one side only, but not two names in the wrong order.
static_assert(std::size(kTypes) == BattleCardCombinationData::kNone);

}  // namespace

std::span<const char* const> BattleCardCombinationData::GetTypeNames() {
  return kTypes;
}

bool BattleCardCombinationData::Fill(int rowNo) {
  const auto read = [rowNo](const std::string& column) {
    return ClientDb::GetDBAttribute("card_combination", rowNo, column).ToString();
  };
  no = rowNo;
  // "perfect_game" is found at position 16, while an unknown text ends the search at 18, which is
  // kNone.
  const auto found = std::find(std::begin(kTypes), std::end(kTypes), read("type"));
  type = static_cast<Type>(found - std::begin(kTypes));
  // By now no and type are already overwritten, but values still holds its earlier texts.
  if (type == kNone) return false;
  for (size_t i = 0; i < values.size(); ++i) {
    values[i] = read("type_sub_data_" + Util::Int2Str(static_cast<int>(i) + 1));
  }
  return true;
}
