/*
 * Fills one LobbyConst from "GameRes/lobby_const.xml" and answers lookups on it. Plain numbers and
 * texts go through tables that pair an element name with a member, so Load handles them in three
 * short loops. Lists, payment timelines, sounds and daily rewards need code of their own, because
 * their element names or indices are put together from the name tables. The order of those tables
 * is therefore part of the data: a position in them becomes an array index or an enum value.
 */
#include "game/data/lobby_const.h"

#include "game/app/util_file.h"
#include "game/app/util_text.h"
#include "game/data/lobby_context.h"

namespace {

// Ties an element name to the member that takes its value. T fixes the member's type, so a member
// of another type cannot enter the wrong table.
template <class T>
struct Key {
  const char* name;
  T LobbyConst::*value;
};

// Makes the element name out of the member's own name, so the two cannot drift apart. Renaming a
// member also changes the element that Load looks for, and the file must follow.
#define KEY(name) \
  { #name, &LobbyConst::name }
// A new float needs a member and an entry here. Without the entry Load passes it by and it keeps
// the header's default.
constexpr Key<float> kFloats[] = {
    KEY(home_character_node_width),
    KEY(home_character_node_height),
    KEY(home_character_effect_rejection_time),
    KEY(advice_info_cool_time),
    KEY(auto_card_selection_grade_bonus),
    KEY(exp_bar_increase_time),
    KEY(button_press_event_time),
    KEY(quest_msg_in_battle_show_time),
    KEY(play_intro_bgm2_delay_time),
    KEY(play_siren_effect_delay_time),
    KEY(play_lets_go_ellie_effect_delay_time),
    KEY(gacha_discount_level1_efffect_play_delay_time),
    KEY(gacha_discount_level2_efffect_play_delay_time),
    KEY(promotion_league_effect_delay_time),
};
constexpr Key<int> kInts[] = {
    KEY(home_character_touch_count),
    KEY(home_character_special_action_count),
    KEY(advice_system_tutorial_main_grade),
    KEY(advice_occurrence_probability),
    KEY(gift_black_market_occurrence_probability_start),
    KEY(gift_black_market_occurrence_probability_increase),
    KEY(gift_black_market_occurrence_max_count),
    KEY(completed_tutorial_main_grade),
    KEY(auto_generated_event_shop_min_rank),
    KEY(rune_collection_quest_start_rank),
    KEY(emblem_use_user_min_rank),
    KEY(card_synthesis_user_min_rank),
    KEY(magic_stone_user_min_rank),
    KEY(card_random_select_user_min_rank),
    KEY(open_normal_battle_episode_2_min_rank),
    KEY(open_infinite_flight_battle_min_rank),
    KEY(max_grade_today_card_reinforce_up),
    KEY(max_reinforce_by_card_6_count),
    KEY(max_card_grade_6_overlap_count),
    KEY(spirit_5_grade_disjoint_gold),
    KEY(friend_candidate_list_count),
    KEY(system_friend_card_attack_power),
    KEY(max_return_invite_reward_step),
};
constexpr Key<std::string> kTexts[] = {
    KEY(system_friend_caption_id),     KEY(return_user_invite_image_notice_type),
    KEY(return_user_invite_image_src), KEY(promotion_league_effect_id),
    KEY(game_homepage_url_eng),        KEY(game_homepage_url_kor),
    KEY(inquiry_page_url_eng),         KEY(inquiry_page_url_kor),
    KEY(management_policy_url),        KEY(sound_cloud_url),
    KEY(user_agreements_url),          KEY(individual_info_policy_url),
};
#undef KEY

// The order gives the index in both timeline arrays: "gold" is third, so its timelines are at
// index 2.
constexpr const char* kPayments[] = {"medal", "summon_point", "gold", "spirit_stone", "magic_stone_piece"};

// These go letter for letter into the element names that Load builds, so they must be spelled as
// in the file. A name that does not match reads as 0.
constexpr const char* kWeekdays[] = {"monday", "tuseday", "wednseday", "thursday", "friday"};
constexpr const char* kDifficulties[] = {"easy", "normal", "hard"};

// A sound's position, counted from 1, is its LobbySoundType. An entry put in the middle shifts all
// that follow, so order here and in the enum must change together.
constexpr const char* kLobbySounds[] = {"card_promotion",
                                        "open_suspicious_supplies",
                                        "use_crystal",
                                        "battle_result_intro_score",
                                        "battle_result_intro_box",
                                        "battle_result_intro_reward",
                                        "battle_result_item_selected",
                                        "battle_result_showindow_item",
                                        "summon_intro",
                                        "summon_result_box",
                                        "summon_result_card",
                                        "summon_result_icon",
                                        "boss_intro",
                                        "card_awakening"};

// Counts up before comparing, so the first name gives 1 and "use_crystal", the third, gives 3. An
// unknown name gives kNone.
LobbySoundType ToLobbySoundType(std::string_view name) {
  int type = 0;
  for (const char* sound : kLobbySounds) {
    ++type;
    if (name == sound) return static_cast<LobbySoundType>(type);
  }
  return LobbySoundType::kNone;
}

std::vector<std::string> ToList(pugi::xml_node element) {
  std::vector<std::string> pieces;
  Util::Split(element.text().get(), ",", pieces);
  return pieces;
}

}  // namespace

// LobbyContext::Init loads these values. A call before it gets the header's defaults.
const LobbyConst& LobbyConst::Get() {
  return LobbyContext::GetConst();
}

// Nothing is checked for presence: in pugixml a missing child is an empty node, whose text reads
// as 0, false or "".
void LobbyConst::Load() {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/lobby_const.xml", document);
  const pugi::xml_node root = document.child("root");

  for (const auto& key : kFloats) this->*key.value = root.child(key.name).text().as_float();
  for (const auto& key : kInts) this->*key.value = root.child(key.name).text().as_int();
  for (const auto& key : kTexts) this->*key.value = root.child(key.name).text().get();
  disable_system_friend_dual_card = root.child("disable_system_friend_dual_card").text().as_bool();
  invite_reward_id_list = ToList(root.child("invite_reward_id_list"));
  invite_reward_desc_capt_id_list = ToList(root.child("invite_reward_desc_capt_id_list"));

  for (size_t i = 0; i < std::size(kPayments); ++i) {
    point_gacha_deco_ui_seq_name[i] =
        root.child("point_gacha_deco_ui_seq_name").child(kPayments[i]).text().get();
    // Items are never paid for with the last two.
    if (i < 3)
      gacha_item_ui_seq_name[i] = root.child("gacha_item_ui_seq_name").child(kPayments[i]).text().get();
  }

  // emplace never replaces an entry, so without this a second Load would keep the old effects. For
  // the same reason the first of two elements with the same type wins.
  lobby_sound_effect_id.clear();
  for (pugi::xml_node sound : root.child("lobby_sound_effect_id").children("data")) {
    lobby_sound_effect_id.emplace(ToLobbySoundType(sound.attribute("type").value()),
                                  sound.attribute("effect_id").value());
  }

  for (size_t day = 0; day < std::size(kWeekdays); ++day) {
    for (size_t difficulty = 0; difficulty < std::size(kDifficulties); ++difficulty) {
      // Day 1 and difficulty 2 give "today_battle_hard_tuseday_reward_", to which "min" and "max"
      // are added below.
      const std::string key =
          std::string("today_battle_") + kDifficulties[difficulty] + "_" + kWeekdays[day] + "_reward_";
      todayBattleRewards_[day][difficulty] = {root.child((key + "min").c_str()).text().as_int(),
                                              root.child((key + "max").c_str()).text().as_int()};
    }
  }
}

// Anything outside the table, such as Saturday as 5, gives the range 0 to 0. The bounds repeat the
// array's dimensions and must change with them.
LobbyConst::Range LobbyConst::GetTodayBattleReward(int weekday, int difficulty) const {
  const bool known = weekday >= 0 && weekday < 5 && difficulty >= 0 && difficulty < 3;
  return known ? todayBattleRewards_[weekday][difficulty] : Range();
}

const std::string& LobbyConst::GetLobbySoundEffectId(LobbySoundType type) const {
  // The method returns a reference, so the empty answer must outlive the call. A found id stays
  // valid until the next Load or the end of the session.
  static const std::string none;
  auto found = lobby_sound_effect_id.find(type);
  return found == lobby_sound_effect_id.end() ? none : found->second;
}
