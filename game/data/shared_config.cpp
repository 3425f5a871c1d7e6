/*
 * Fills the balance values from an XML file by walking one table that pairs an element name with
 * the struct member it belongs to. Load goes through that table once, writes the members and
 * gathers the names it did not find. Readers use Get, which hands out the instance of the lobby
 * context, so Load has to run on that one before they see more than the defaults.
 */
#include "game/data/shared_config.h"

#include <iterator>
#include <string>

#include "engine/base/log.h"
#include "game/app/util_file.h"
#include "game/data/lobby_context.h"

namespace {

struct Key {
  const char* name;
  // A pointer to a member holds no address of a value: it names a field of any SharedConfig, and
  // Load applies it to its own object.
  int SharedConfig::*value;
};

// Name and member come from the same word, so renaming a field here also changes the element that
// is looked up in the file.
#define KEY(name) \
  { #name, &SharedConfig::name }
constexpr Key kKeys[] = {
    KEY(play_coin_refresh_count_max),
    KEY(play_coin_refresh_time),
    KEY(wing_insane_refresh_count_max),
    KEY(wing_insane_refresh_time),
    KEY(wing_stage_refresh_count_max),
    KEY(wing_stage_refresh_time),
    KEY(crystal_valid_level_max),
    KEY(philosopher_stone_valid_level_max),
    KEY(need_point_for_summon),
    KEY(need_spirit_stone_for_summon),
    KEY(need_consecutive_spirit_stone_for_summon),
    KEY(need_spirit_stone_for_bm_elemental_summon),
    KEY(need_spirit_stone_for_bm_selective_summon),
    KEY(need_spirit_stone_for_bm_selective_summon_reset),
    KEY(need_medal_for_summon),
    KEY(need_premium_ticket_for_summon),
    KEY(need_spirit_stone_to_refill_play_coin),
    KEY(need_spirit_stone_to_refill_play_coin_max),
    KEY(kakao_gift_send_cycle),
    KEY(boss_active_duration),
    KEY(boss_escape_delay),
    KEY(min_count_for_boss_reward_grade_sectioning),
    KEY(boss_reward_grade_gold_section),
    KEY(boss_reward_grade_silver_section),
    KEY(one_off_mana_recovery_price_in_battle),
    KEY(hire_friend_cool_time),
    KEY(hire_friend_summon_point_reward),
    KEY(card_combination_slot_2_open_gold),
    KEY(card_combination_slot_3_open_spirit_stone),
    KEY(card_combination_slot_4_open_spirit_stone),
    KEY(kakao_invite_restriction_day),
    KEY(dev_version),
    KEY(gacha_discount_level_1_effect),
    KEY(gacha_discount_level_2_effect),
    KEY(gacha_discount_duration),
    KEY(card_level_cap_increase_max),
    KEY(player_rank_cap_increase_max),
    KEY(friend_count_cap_increase_max),
    KEY(card_level_cap),
    KEY(need_point_for_ms_summon),
    KEY(need_spirit_stone_for_ms_summon),
    KEY(need_piece_for_ms_summon),
    KEY(need_gold_for_ms_summon),
    KEY(need_scroll_for_ms_summon),
    KEY(ms_inventory_initial_size),
    KEY(ms_inventory_expansion_size),
    KEY(ms_inventory_expansion_limit_count),
    KEY(ms_inventory_expansion_gold),
    KEY(ms_inventory_select_limit_size),
    KEY(ms_inventory_piece_limit_size),
    KEY(ms_composition_b),
    KEY(ms_composition_a),
    KEY(ms_composition_s),
    KEY(ms_composition_ss),
    KEY(black_market_open_price),
    KEY(black_market_open_level),
    KEY(need_gold_for_round_gacha_reset),
    KEY(need_spirit_stone_for_round_gacha_1),
    KEY(need_spirit_stone_for_round_gacha_2),
    KEY(need_spirit_stone_for_round_gacha_3),
    KEY(kakao_send_return_user_invite_cycle),
    KEY(kakao_return_invite_restriction_day),
    KEY(today_battle_try_cnt_max),
};
#undef KEY
// This works because the struct's data are int fields alone; its functions add nothing to the
// size. With an int of 4 bytes, a new field without its KEY line makes the struct 4 bytes larger
// than the table accounts for, and the build stops.
static_assert(std::size(kKeys) * sizeof(int) == sizeof(SharedConfig), "every value has its key");

}  // namespace

const SharedConfig& SharedConfig::Get() {
  return LobbyContext::GetSharedConfig();
}

void SharedConfig::Load() {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/shared_config.xml", document);
  const pugi::xml_node root = document.child("root");
  std::string missing;
  for (const Key& key : kKeys) {
    const pugi::xml_node value = root.child(key.name);
    // pugixml gives an empty node for an absent one, and its text reads as 0, so the loop can go
    // on and one run lists all gaps. Without a "root" element every key lands in the list.
    if (!value) missing += std::string(" ") + key.name;
    this->*key.value = value.text().as_int();
  }
  // Each name brings its own leading space, hence none before %s.
  if (!missing.empty()) engine::LogProblem("\"GameRes/shared_config.xml\" lacks%s", missing.c_str());
}
