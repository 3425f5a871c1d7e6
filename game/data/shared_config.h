#pragma once

// The game's balance, from "GameRes/shared_config.xml". Every value is named as in the file; what the file
// lacks is 0, and a logged problem.
struct SharedConfig {
  static const SharedConfig& Get();  // that of the lobby session

  void Load();

  // -- Stamina
  int play_coin_refresh_count_max = 0;    // stamina refills by time up to here
  int play_coin_refresh_time = 0;         // seconds per point
  int wing_insane_refresh_count_max = 0;  // the same for the insane mode
  int wing_insane_refresh_time = 0;
  int wing_stage_refresh_count_max = 0;  // the same for the stages
  int wing_stage_refresh_time = 0;

  // -- Reinforcement
  int crystal_valid_level_max = 0;  // card level up to which crystals work
  int philosopher_stone_valid_level_max = 0;

  // -- Prices
  int need_point_for_summon = 0;
  int need_spirit_stone_for_summon = 0;
  int need_consecutive_spirit_stone_for_summon = 0;
  int need_spirit_stone_for_bm_elemental_summon = 0;
  int need_spirit_stone_for_bm_selective_summon = 0;
  int need_spirit_stone_for_bm_selective_summon_reset = 0;
  int need_medal_for_summon = 0;
  int need_premium_ticket_for_summon = 0;
  int need_spirit_stone_to_refill_play_coin = 0;      // times the refills made today plus one
  int need_spirit_stone_to_refill_play_coin_max = 0;  // the most that a refill costs

  // -- Friends and bosses
  int kakao_gift_send_cycle = 0;                       // seconds between two gifts to the same friend
  int boss_active_duration = 0;                        // seconds
  int boss_escape_delay = 0;                           // seconds in which the boss still can be caught
  int min_count_for_boss_reward_grade_sectioning = 0;  // fewer records are not split into grades
  int boss_reward_grade_gold_section = 0;
  int boss_reward_grade_silver_section = 0;
  int one_off_mana_recovery_price_in_battle = 0;
  int hire_friend_cool_time = 0;  // seconds before the same friend can be hired again
  int hire_friend_summon_point_reward = 0;

  // -- Combination slots
  int card_combination_slot_2_open_gold = 0;
  int card_combination_slot_3_open_spirit_stone = 0;
  int card_combination_slot_4_open_spirit_stone = 0;

  int kakao_invite_restriction_day = 0;  // days before the same friend can be invited again
  int dev_version = 0;                   // data version that the server is told

  // -- Summon discount
  int gacha_discount_level_1_effect = 0;
  int gacha_discount_level_2_effect = 0;
  int gacha_discount_duration = 0;  // seconds

  // -- Caps
  int card_level_cap_increase_max = 0;
  int player_rank_cap_increase_max = 0;
  int friend_count_cap_increase_max = 0;
  int card_level_cap = 0;

  // -- Magic stones
  int need_point_for_ms_summon = 0;
  int need_spirit_stone_for_ms_summon = 0;
  int need_piece_for_ms_summon = 0;
  int need_gold_for_ms_summon = 0;
  int need_scroll_for_ms_summon = 0;
  int ms_inventory_initial_size = 0;
  int ms_inventory_expansion_size = 0;
  int ms_inventory_expansion_limit_count = 0;
  int ms_inventory_expansion_gold = 0;
  int ms_inventory_select_limit_size = 0;
  int ms_inventory_piece_limit_size = 0;
  int ms_composition_b = 0;
  int ms_composition_a = 0;
  int ms_composition_s = 0;
  int ms_composition_ss = 0;

  // -- Black market and today's gacha
  int black_market_open_price = 0;
  int black_market_open_level = 0;
  int need_gold_for_round_gacha_reset = 0;
  int need_spirit_stone_for_round_gacha_1 = 0;
  int need_spirit_stone_for_round_gacha_2 = 0;
  int need_spirit_stone_for_round_gacha_3 = 0;

  // -- Returning friends, today's battle
  int kakao_send_return_user_invite_cycle = 0;  // days
  int kakao_return_invite_restriction_day = 0;  // days without a login that make a friend a returning one
  int today_battle_try_cnt_max = 0;             // tries a day
};
