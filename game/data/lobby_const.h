#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "game/data/game_types.h"

// The lobby's own tuning, from "GameRes/lobby_const.xml". Values are named as in the file, odd spellings
// included; what the file lacks is 0, false or "". Times are seconds.
struct LobbyConst {
  struct Range {
    int min = 0, max = 0;
  };

  static const LobbyConst& Get();  // that of the lobby session

  void Load();

  // What today's battle gives. Weekdays count from Monday (0) to Friday, difficulties easy, normal, hard.
  Range GetTodayBattleReward(int weekday, int difficulty) const;
  const std::string& GetLobbySoundEffectId(LobbySoundType type) const;  // "" when there is none

  // -- The home page
  float home_character_node_width = 0;
  float home_character_node_height = 0;
  int home_character_touch_count = 0;           // touches with a random reaction, before the special ones
  int home_character_special_action_count = 0;  // one a touch; then the count starts again
  float home_character_effect_rejection_time = 0;
  int advice_system_tutorial_main_grade = 0;
  int advice_occurrence_probability = 0;  // percent a touch, on top of the gift's chance
  float advice_info_cool_time = 0;
  int gift_black_market_occurrence_probability_start = 0;     // percent
  int gift_black_market_occurrence_probability_increase = 0;  // for each touch without a gift
  int gift_black_market_occurrence_max_count = 0;
  int completed_tutorial_main_grade = 0;
  int auto_generated_event_shop_min_rank = 0;

  // -- Ranks that open a feature
  int rune_collection_quest_start_rank = 0;
  int emblem_use_user_min_rank = 0;
  int card_synthesis_user_min_rank = 0;
  int magic_stone_user_min_rank = 0;
  int card_random_select_user_min_rank = 0;
  int open_normal_battle_episode_2_min_rank = 0;
  int open_infinite_flight_battle_min_rank = 0;

  // -- Cards
  float auto_card_selection_grade_bonus = 0;  // attack for each grade above 1 when a deck is recommended
  int max_grade_today_card_reinforce_up = 0;
  int max_reinforce_by_card_6_count = 0;
  int max_card_grade_6_overlap_count = 0;
  int spirit_5_grade_disjoint_gold = 0;

  // -- Friends and invitations
  int friend_candidate_list_count = 0;
  std::string system_friend_caption_id;  // the built-in friend's user id and the caption of its name
  int system_friend_card_attack_power = 0;
  bool disable_system_friend_dual_card = false;
  std::vector<std::string> invite_reward_id_list;
  std::vector<std::string> invite_reward_desc_capt_id_list;
  int max_return_invite_reward_step = 0;
  std::string return_user_invite_image_notice_type;
  std::string return_user_invite_image_src;

  // -- Presentation
  float exp_bar_increase_time = 0;
  float button_press_event_time = 0;  // how long a card is held until it tells more
  float quest_msg_in_battle_show_time = 0;
  float play_intro_bgm2_delay_time = 0;
  float play_siren_effect_delay_time = 0;
  float play_lets_go_ellie_effect_delay_time = 0;
  float gacha_discount_level1_efffect_play_delay_time = 0;
  float gacha_discount_level2_efffect_play_delay_time = 0;
  std::string promotion_league_effect_id;
  float promotion_league_effect_delay_time = 0;
  // Timelines by what is paid: medal, summon point, gold, spirit stone, magic-stone piece
  std::array<std::string, 5> point_gacha_deco_ui_seq_name;
  std::array<std::string, 5> gacha_item_ui_seq_name;
  std::map<LobbySoundType, std::string> lobby_sound_effect_id;

  // -- Web pages
  std::string game_homepage_url_eng;
  std::string game_homepage_url_kor;
  std::string inquiry_page_url_eng;
  std::string inquiry_page_url_kor;
  std::string management_policy_url;
  std::string sound_cloud_url;
  std::string user_agreements_url;
  std::string individual_info_policy_url;

 private:
  Range todayBattleRewards_[5][3];
};
