#pragma once

#include <array>
#include <span>
#include <string>

// An emblem that is active in a battle, as a row of table "card_combination" describes its effect.
struct BattleCardCombinationData {
  enum Type : int {
    kGetGoldPerFriendElemental = 0,
    kGetGoldPerElemental = 1,
    kBombOnDamaged = 2,
    kSpawnGoldOnTimeBonus = 3,
    kFireSkillGradeUp = 4,
    kWaterSkillGradeUp = 5,
    kLightSkillGradeUp = 6,
    kBurnDeathSpawn = 7,
    kFreezeDeathSpawn = 8,
    kFreezeDeathSpawnTwo = 9,
    kLightAccumulativeSpawn = 10,
    kOnePlusOne = 11,
    kFireAttackSuperposition = 12,
    kWaterAttackSuperposition = 13,
    kLightAttackSuperposition = 14,
    kFriendElementalProbabilityIncrease = 15,
    kPerfectGame = 16,
    kBurnAccumulativeSpawn = 17,
    kNone = 18,
  };

  static std::span<const char* const> GetTypeNames();  // as the table writes them, by their numbers
  // Reads a row; false when its type is unknown.
  bool Fill(int rowNo);

  Type type = kNone;
  std::array<std::string, 5> values;  // "type_sub_data_1" to "type_sub_data_5"
  int no = 0;
};
