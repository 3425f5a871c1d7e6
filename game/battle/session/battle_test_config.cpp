/*
 * Stores the choices for test battles as text, reads them back, and sets single ones by name. All
 * three ways walk through ForEachValue, the one table that ties a name to its field, so a new
 * value needs just one entry there. Writing makes JSON, scrambles it by XOR and encodes it as
 * base64; reading undoes these steps in reverse order.
 */
#include "game/battle/session/battle_test_config.h"

#include <type_traits>

#include "game/app/util_crypto.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"

namespace {

// Raise this when a value is added, and give the new entry the raised number; texts written before
// then keep the default for it.
constexpr int kVersion = 8;

// Calls `visit` for each value, in the order of the text: its name, the value, and the version that brought
// it.
template <class Config, class Visitor>
void ForEachValue(Config& config, Visitor visit) {
  visit("fire_skill_selected_index", config.skills[0], 2);
  visit("water_skill_selected_index", config.skills[1], 2);
  visit("light_skill_selected_index", config.skills[2], 2);
  visit("friend_skill_selected_index", config.skills[3], 4);
  visit("phase", config.phase, 2);
  visit("level_up", config.levelUp, 2);
  visit("use_item1", config.items[0], 2);
  visit("use_item2", config.items[1], 2);
  visit("use_item3", config.items[2], 2);
  visit("card_grade", config.cardGrade, 2);
  visit("character_no", config.characterNo, 2);
  visit("basic_weapon_no", config.basicWeaponNo, 8);
  visit("fire_skill_ms_selected_index", config.magicStoneAbilities[0], 5);
  visit("water_skill_ms_selected_index", config.magicStoneAbilities[1], 5);
  visit("light_skill_ms_selected_index", config.magicStoneAbilities[2], 5);
  visit("friend_skill_ms_selected_index", config.magicStoneAbilities[3], 5);
  visit("show_collision_area", config.overlays[0], 6);
  visit("show_damage_statistics", config.overlays[1], 6);
  visit("show_entity_count", config.overlays[2], 6);
  visit("show_phase_progress", config.overlays[3], 6);
  visit("cc1_no", config.combinationNos[0], 7);
  visit("cc2_no", config.combinationNos[1], 7);
  visit("cc3_no", config.combinationNos[2], 7);
  visit("cc4_no", config.combinationNos[3], 7);
}

}  // namespace

void BattleTestConfig::WriteTo(std::string& text) const {
  rapidjson::Document document(rapidjson::kObjectType);
  document.AddMember("version", kVersion, document.GetAllocator());
  ForEachValue(*this, [&](const char* name, auto value, int) {
    // StringRef stores the pointer without copying, which works because the names are literals.
    // The value's own type, int or bool, decides the JSON type.
    document.AddMember(rapidjson::StringRef(name), value, document.GetAllocator());
  });
  text = base64_encode(Util::XOROperation(Util::ToPrettyJson(document)));
}

// Begins by putting back the defaults, so entries skipped below don't keep what the object held
// before.
void BattleTestConfig::ReadFrom(const std::string& text) {
  *this = BattleTestConfig();
  rapidjson::Document document;
  Util::ParseJson(Util::XOROperation(base64_decode(text)), document);
  // A text without a version counts as 1, lower than any entry's version, so nothing in the table
  // is read. Version 5 brings the magic stone abilities but leaves overlays and combinations at
  // their defaults.
  const int version = Util::GetJsonInt(document, "version", 1);
  ForEachValue(*this, [&]<class T>(const char* name, T& value, int sinceVersion) {
    if (version < sinceVersion) return;
    if constexpr (std::is_same_v<T, bool>) {
      value = Util::GetJsonBool(document, name);
    } else {
      value = Util::GetJsonInt(document, name);
    }
  });
  // Texts below version 8 have no basic_weapon_no, so the weapon follows the character:
  // character_no 3 gives weapon 3.
  if (version < 8) basicWeaponNo = Util::GetJsonInt(document, "character_no");
}

bool BattleTestConfig::Set(const std::string& name, const std::string& text) {
  bool isKnown = false;
  ForEachValue(*this, [&]<class T>(const char* own, T& value, int) {
    if (name != own) return;
    isKnown = true;
    if constexpr (std::is_same_v<T, bool>) {
      // Any other text switches the value off, "True" and "yes" included.
      value = text == "true" || text == "1";
    } else {
      value = Util::Str2Int(text);
    }
  });
  return isKnown;
}
