/*
 * Reads the battle's tuning from XML into BattleConst and answers lookups in it. Plain values are
 * driven by tables that pair an element name with a member pointer, one table for each way of
 * reading; nested lists have readers of their own. Load fills the object from scratch, and Get
 * hands out the context's constants or an all-default object.
 */
#include "game/battle/battle_const.h"

#include <pugixml.hpp>

#include "game/app/common_const.h"
#include "game/app/util_file.h"
#include "game/app/util_text.h"
#include "game/battle/battle_context.h"

namespace {

template <class T>
struct Key {
  const char* name;
  T BattleConst::*value;
};

// The member's name is also the element's name in the file, so renaming a member changes what is
// read. A new plain value needs its member and an entry in the table of its type.
#define KEY(name) \
  { #name, &BattleConst::name }
constexpr Key<bool> kSwitches[] = {
    KEY(precache),      KEY(fixed_damage_multiplier), KEY(show_pixel_ruler),
    KEY(show_profiler), KEY(show_render_order),
};
constexpr Key<int> kInts[] = {
    KEY(phase_max),
    KEY(min_entity_count_to_display),
    KEY(drop_item_air_resist_phase_low),
    KEY(drop_item_air_resist_phase_high),
    KEY(drop_gold_lv1_ammount),
    KEY(drop_gold_lv2_ammount),
    KEY(drop_gold_lv3_ammount),
    KEY(drop_gold_lv4_ammount),
    KEY(drop_gold_lv5_ammount),
    KEY(secret_buff_cycle_min),
    KEY(secret_buff_cycle_max),
    KEY(monster_destroyer_attackable_grade),
};
constexpr Key<float> kNumbers[] = {
    KEY(drop_item_init_speed_x_random_multiplier_min),
    KEY(drop_item_air_resist_coeff_min),
    KEY(drop_item_air_resist_coeff_max),
    KEY(drop_item_dwindle_time),
    KEY(mana_enhancer_mana_consumption_multiplier),
    KEY(one_off_mana_recovery_rate),
    KEY(lynia_mana_enhancer_mana_consumption_multiplier),
    KEY(lynia_one_off_mana_recovery_rate),
    KEY(close_battle_time),
    KEY(one_off_mana_recovery_sale_time),
    KEY(battle_resume_count_time),
    KEY(slow_motion_min_sound_volume),
    KEY(secret_buff_ex_mul),
    KEY(secret_buff_item_mul),
    KEY(player_invincible_time_on_damaged),
    KEY(player_move_sensitive_low),
    KEY(player_move_sensitive_medium),
    KEY(player_move_sensitive_high),
    KEY(player_gold_magnet_range_x),
    KEY(player_gold_magnet_range_y),
    KEY(monster_passing_speed_multiplier),
    KEY(monster_passing_speed_up_duration),
    KEY(battle_test_init_phase_progress),
};
// Scaled to the window
constexpr Key<float> kSpeeds[] = {
    KEY(drop_item_gravity_acceleration),
    KEY(drop_item_init_speed_x),
    KEY(drop_item_init_speed_y),
};
#undef KEY

// The place of a name in a list; `otherwise` when it is not there.
template <size_t N>
int Find(const char* const (&names)[N], std::string_view name, int otherwise) {
  for (size_t i = 0; i < N; ++i) {
    if (name == names[i]) return static_cast<int>(i);
  }
  // Callers choose what an unknown name means: grades and elementals fall back to entry 0, cards
  // to kNone, which skips the stone.
  return otherwise;
}

BattleConst::Background ReadBackground(pugi::xml_node element) {
  BattleConst::Background background;
  background.darkened_color_multiplier = element.attribute("darkened_color_multiplier").as_float();
  for (const pugi::xml_node part : element.children("background_layer")) {
    // The reference holds for this pass only; the next emplace_back may move the layers.
    BattleConst::BackgroundLayer& layer = background.layers.emplace_back();
    layer.speed = part.attribute("speed").as_float();
    for (const pugi::xml_node tile : part.children("tile")) {
      layer.files.push_back(tile.attribute("file").value());
    }
  }
  return background;
}

BattleConst::MagicStone ReadMagicStone(pugi::xml_node element, BattleSkillType::Define skillType) {
  // The position is cast to the rank, so the order must follow MagicStoneRankType: "b" gives 1 and
  // "ss" gives 4.
  constexpr const char* kGrades[] = {"", "b", "a", "s", "ss"};
  BattleConst::MagicStone stone;
  stone.grade = static_cast<MagicStoneRankType>(Find(kGrades, element.attribute("grade").value(), 0));
  for (const pugi::xml_node ability : element.children("ability")) {
    // An element without children would otherwise become an ability with number 0.
    if (!ability.first_child()) continue;
    stone.abilities.push_back({ability.child("no").text().as_int(), ability.child("value1").text().as_float(),
                               ability.child("value2").text().as_float(), skillType});
  }
  return stone;
}

}  // namespace

const BattleConst& BattleConst::Get() {
  // Stands in when there is no context, so callers need no null check.
  static const BattleConst nothing;
  const BattleConst* constants = BattleContext::GetConst();
  return constants ? *constants : nothing;
}

// Everything is reset first, because the lists below are appended to and a second Load would
// double them. Without a root element pugixml's empty nodes read as 0, false or no children, so
// the defaults remain.
void BattleConst::Load() {
  *this = BattleConst();
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/battle_const.xml", document);
  const pugi::xml_node root = document.child("root");

  for (const auto& key : kSwitches) this->*key.value = root.child(key.name).text().as_bool();
  for (const auto& key : kInts) this->*key.value = root.child(key.name).text().as_int();
  for (const auto& key : kNumbers) this->*key.value = root.child(key.name).text().as_float();
  for (const auto& key : kSpeeds) {
    // With a lengthScale of 0.5, 600 in the file becomes 300. The scale must be known before Load,
    // as it is applied just this once.
    this->*key.value = root.child(key.name).text().as_float() * CommonConst::Get().lengthScale;
  }

  const pugi::xml_node correction = root.child("elemental_drop_correction");
  // The values are assigned by position and must keep the order of the members of
  // ElementalDropCorrection.
  elemental_drop_correction = {
      correction.attribute("min_count").as_float(), correction.attribute("max_count").as_float(),
      correction.attribute("multiplier_min").as_float(), correction.attribute("multiplier_max").as_float(),
      correction.attribute("ex_prd_coeff").as_float()};

  constexpr const char* kElementals[] = {"normal", "normal_friend", "ex", "ex_friend"};
  for (const pugi::xml_node entry : root.child("elemental_list").children("elemental")) {
    // The position is the Elemental::Type, so "ex" gives 2; an unknown type counts as normal.
    const int type = Find(kElementals, entry.attribute("type").value(), 0);
    elemental_list.push_back({static_cast<Elemental::Type>(type),
                              entry.attribute("entity_template_id").value(),
                              entry.attribute("probability").as_float()});
  }

  for (const pugi::xml_node entry : root.child("background_list").children("background")) {
    // The order of the file is kept, which matters because FindBackground falls back to the first
    // entry.
    background_list.emplace_back(entry.attribute("id").value(), ReadBackground(entry));
  }

  std::vector<std::string> numbers;
  Util::Split(root.child("battle_test_card_combination_no_list").text().get(), ",", numbers);
  for (const std::string& number : numbers) {
    // Empty pieces are left out, so "3,,7" gives 3 and 7.
    if (!number.empty()) battle_test_card_combination_no_list.push_back(Util::Str2Int(number));
  }

  constexpr const char* kCards[] = {"fire", "water", "light", "friend_fire", "friend_water", "friend_light"};
  for (const pugi::xml_node entry : root.child("use_magic_stone_data").children("magic_stone")) {
    // The position is cast to the skill type, so the names must follow the enum's order, and kNone
    // must lie outside 0 to 5 or a real card would be skipped.
    const int card = Find(kCards, entry.attribute("element").value(), BattleSkillType::kNone);
    if (card == BattleSkillType::kNone) continue;
    const auto skillType = static_cast<BattleSkillType::Define>(card);
    // A second stone for the same card replaces the first.
    use_magic_stone_data[skillType] = ReadMagicStone(entry, skillType);
  }
}

int BattleConst::GetGoldAmount(int level) const {
  switch (level) {
    case 1: return drop_gold_lv1_ammount;
    case 2: return drop_gold_lv2_ammount;
    case 3: return drop_gold_lv3_ammount;
    case 4: return drop_gold_lv4_ammount;
    case 5: return drop_gold_lv5_ammount;
    default: return 0;
  }
}

const BattleConst::Background* BattleConst::FindBackground(const std::string& id) const {
  for (const auto& [name, background] : background_list) {
    // Of equal ids the first wins. The pointer leads into the list and is invalid after another
    // Load.
    if (name == id) return &background;
  }
  return background_list.empty() ? nullptr : &background_list.front().second;
}
