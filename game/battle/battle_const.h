#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "game/battle/battle_init_data.h"

// The battle's tuning, from "GameRes/battle_const.xml". Values are named as in the file, odd spellings
// included; what the file lacks is 0, false or "". Times are seconds, lengths and speeds are scaled to the
// window.
struct BattleConst {
  static const BattleConst& Get();  // the battle context's; without one all is 0

  void Load();

  int GetGoldAmount(int level) const;  // of a drop of level 1 to 5; 0 for any other

  bool precache = false;  // pictures, layouts and atlases on the loading screen
  int phase_max = 0;

  // -- Switches for developers
  bool fixed_damage_multiplier = false;
  bool show_pixel_ruler = false;
  bool show_profiler = false;
  bool show_render_order = false;
  int min_entity_count_to_display = 0;

  // -- Drop items
  float drop_item_gravity_acceleration = 0;
  float drop_item_init_speed_x = 0;
  float drop_item_init_speed_y = 0;
  float drop_item_init_speed_x_random_multiplier_min = 0;
  float drop_item_air_resist_coeff_min = 0;
  float drop_item_air_resist_coeff_max = 0;
  int drop_item_air_resist_phase_low = 0;
  int drop_item_air_resist_phase_high = 0;
  float drop_item_dwindle_time = 0;
  int drop_gold_lv1_ammount = 0;
  int drop_gold_lv2_ammount = 0;
  int drop_gold_lv3_ammount = 0;
  int drop_gold_lv4_ammount = 0;
  int drop_gold_lv5_ammount = 0;

  // The fewer items are in sight, the more elementals drop.
  struct ElementalDropCorrection {
    float min_count = 0, max_count = 0;
    float multiplier_min = 0, multiplier_max = 0;
    float ex_prd_coeff = 0;
  };
  ElementalDropCorrection elemental_drop_correction;

  struct Elemental {
    enum Type : int { kNormal = 0, kNormalFriend = 1, kEx = 2, kExFriend = 3 };
    Type type = kNormal;
    std::string entity_template_id;
    float probability = 0;
  };
  std::vector<Elemental> elemental_list;

  // -- The play gauge
  float mana_enhancer_mana_consumption_multiplier = 0;
  float one_off_mana_recovery_rate = 0;
  float lynia_mana_enhancer_mana_consumption_multiplier = 0;  // the same two for character 5
  float lynia_one_off_mana_recovery_rate = 0;

  // -- The course of a battle
  float close_battle_time = 0;
  float one_off_mana_recovery_sale_time = 0;
  float battle_resume_count_time = 0;
  float slow_motion_min_sound_volume = 0;
  int secret_buff_cycle_min = 0;  // battles
  int secret_buff_cycle_max = 0;
  float secret_buff_ex_mul = 0;
  float secret_buff_item_mul = 0;

  // -- The ship
  float player_invincible_time_on_damaged = 0;
  float player_move_sensitive_low = 0;
  float player_move_sensitive_medium = 0;
  float player_move_sensitive_high = 0;
  float player_gold_magnet_range_x = 0;
  float player_gold_magnet_range_y = 0;

  // -- Monsters
  float monster_passing_speed_multiplier = 0;
  float monster_passing_speed_up_duration = 0;
  int monster_destroyer_attackable_grade = 0;

  // -- Skies, by their ids
  struct BackgroundLayer {
    float speed = 0;
    std::vector<std::string> files;  // from the lowest tile upwards
  };
  struct Background {
    float darkened_color_multiplier = 0;
    std::vector<BackgroundLayer> layers;  // from front to back
  };
  const Background* FindBackground(const std::string& id) const;  // the first one for an unknown id, or none
  std::vector<std::pair<std::string, Background>> background_list;

  // -- The developers' test battle
  std::vector<int> battle_test_card_combination_no_list;
  float battle_test_init_phase_progress = 0;
  struct MagicStone {
    MagicStoneRankType grade = MagicStoneRankType::kNone;
    std::vector<BattleMagicStoneData::Ability> abilities;
  };
  std::map<BattleSkillType::Define, MagicStone> use_magic_stone_data;
};
