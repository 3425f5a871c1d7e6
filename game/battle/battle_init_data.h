#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "game/battle/battle_score_data.h"
#include "game/data/game_types.h"

// Whose skill a card or ability carries: the deck's three slots, then the hired friend's card by its element.
struct BattleSkillType {
  enum Define : int {
    kFireCard = 0,
    kWaterCard = 1,
    kLightCard = 2,
    kFriendFireCard = 3,
    kFriendWaterCard = 4,
    kFriendLightCard = 5,
    kNone = 7,
  };
};

struct BattleMagicStoneData {
  // One ability of the magic stone in a card; number 0 is an empty place.
  struct Ability {
    int ability_no = 0;
    float value1 = 0, value2 = 0;
    BattleSkillType::Define skill_type = BattleSkillType::kNone;
  };
};

// One of the four cards that join the character.
struct BattleCardSkillData {
  int card_no = 0;  // below 1 in the friend's place: nobody was hired
  CardGrade grade = 0;
  int count = 0;  // copies that the owner has at this grade
  int level = 0;
  int bonus = 0;  // percent, from card combinations
  bool is_today_card = false;
  BattleSkillType::Define skill_type = BattleSkillType::kNone;
  MagicStoneRankType magic_stone_rank = MagicStoneRankType::kNone;
  std::vector<BattleMagicStoneData::Ability> abilities;
};

// Everything that is settled before a battle begins. Whoever starts one fills it and hands it to
// BattleContext::SetBattleInitData; the battle reads only that copy.
struct BattleInitData {
  int phase_set_no = 0;
  int stage_no = 0;     // 0 outside stage battles
  int start_phase = 0;  // 0 is the tutorial
  bool use_mana_enhancer = false;
  bool use_unlimited_shield = false;
  bool use_one_off_mana_recovery = false;
  bool use_ticket_1 = false;
  bool use_ticket_2 = false;
  bool use_ticket_3 = false;
  bool insane_start = false;
  bool free_ticket = false;
  bool friend_is_system_friend = false;
  BattleScoreData carried_score;  // of the phases that a ticket skipped
  int character_no = 0;
  int weapon_character_no = 0;                     // whose weapon the character carries
  std::array<BattleCardSkillData, 4> card_skills;  // fire, water, light, the hired friend's
  std::vector<int> card_combination_nos;
  std::string background_id;  // chosen by SelectBackground
  std::optional<int> seed;    // of a test battle: the same one gives the same battle

  void SelectBackground();
};
