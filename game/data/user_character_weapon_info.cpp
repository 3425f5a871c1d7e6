/*
 * Keeps one weapon type for each base character and finds the owned costume with the best bonus.
 * Costumes are rows of table "character" that share a base_character_idx, so a character number is
 * first turned into that base. After login the stored choices are loaded and the gaps filled from
 * the best costumes. The setters change only the map; SaveUserCharacterWeaponData has to be called
 * to put it on the device.
 */
#include "game/data/user_character_weapon_info.h"

#include "game/app/common_context.h"
#include "game/app/util_convert.h"
#include "game/app/util_json.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"

namespace {

int GetBaseCharacter(int characterNo) {
  return ClientDb::GetDBAttribute("character", characterNo, "base_character_idx").ToInt();
}

CharacterWeaponType GetOwnWeaponType(int characterNo) {
  return static_cast<CharacterWeaponType>(Util::GetCharacterWeaponType(
      ClientDb::GetDBAttribute("character", characterNo, "weapon_type").ToString()));
}

// Of those that the player owns; 0 for none.
int FindBestCostume(int baseCharacterIndex) {
  int best = 0;
  // Starting at -1 lets a costume whose bonuses are 0 still be chosen.
  float bestGold = -1, bestScore = -1;
  for (int character : LobbyContext::GetMyUserData()->GetHasCharacterIdxList()) {
    if (GetBaseCharacter(character) != baseCharacterIndex) continue;
    const float gold = ClientDb::GetDBAttribute("character", character, "gold_bonus").ToFloat();
    const float score = ClientDb::GetDBAttribute("character", character, "score_bonus").ToFloat();
    // A costume takes the lead only when both bonuses are higher: after one with 10 gold and 10
    // score, one with 20 and 10 is passed over.
    if (gold <= bestGold || score <= bestScore) continue;
    bestGold = gold;
    bestScore = score;
    best = character;
  }
  return best;
}

}  // namespace

const char* UserCharacterWeaponInfo::GetWeaponTypeName(CharacterWeaponType type) {
  switch (type) {
    case CharacterWeaponType::kClassic: return "char_weapon_classic";
    case CharacterWeaponType::kDress: return "char_weapon_dress";
    case CharacterWeaponType::kSwimsuit: return "char_weapon_swimsuit";
    case CharacterWeaponType::kSanta: return "char_weapon_santa";
    case CharacterWeaponType::kNewYear: return "char_weapon_newyear";
    case CharacterWeaponType::kNone: break;
  }
  // Reached for kNone and for a number that matches no case, which a cast from the stored record
  // can yield; the loader skips entries by this empty name.
  return "";
}

CharacterWeaponType UserCharacterWeaponInfo::GetWeaponType(int characterNo) const {
  auto found = weapons_.find(GetBaseCharacter(characterNo));
  return found == weapons_.end() ? CharacterWeaponType::kNone : found->second;
}

void UserCharacterWeaponInfo::SetCharacterWeaponData(int characterNo) {
  if (!LobbyContext::GetMyUserData()->IsOwnCharater(characterNo)) return;
  SetWeaponType(GetBaseCharacter(characterNo), GetOwnWeaponType(characterNo));
}

CharacterWeaponType UserCharacterWeaponInfo::GetBestBonusWeaponType(int baseCharacterIndex) const {
  const int best = FindBestCostume(baseCharacterIndex);
  return best == 0 ? CharacterWeaponType::kNone : GetOwnWeaponType(best);
}

UserCharacterWeaponInfo::Bonus UserCharacterWeaponInfo::GetBestBonus(int characterNo) const {
  const int best = FindBestCostume(GetBaseCharacter(characterNo));
  return {ClientDb::GetDBAttribute("character", best, "gold_bonus").ToInt(),
          ClientDb::GetDBAttribute("character", best, "score_bonus").ToInt()};
}

void UserCharacterWeaponInfo::CheckAndSetDefaultUserCharacterWeaponInfo() {
  for (int character : LobbyContext::GetMyUserData()->GetHasCharacterIdxList()) {
    const int base = GetBaseCharacter(character);
    // A loaded choice stands, and so does the default just set through another costume of the same
    // base.
    if (weapons_.contains(base)) continue;
    const CharacterWeaponType best = GetBestBonusWeaponType(base);
    if (best != CharacterWeaponType::kNone) SetWeaponType(base, best);
  }
}

void UserCharacterWeaponInfo::SaveUserCharacterWeaponData() const {
  UserLocalData* local = CommonContext::GetUserLocalData();
  if (!local) return;
  rapidjson::Document record(rapidjson::kArrayType);
  auto& allocator = record.GetAllocator();
  for (const auto& [base, type] : weapons_) {
    rapidjson::Value entry(rapidjson::kObjectType);
    entry.AddMember("base_char_idx", base, allocator);
    entry.AddMember("weapon_type", static_cast<int>(type), allocator);
    record.PushBack(entry, allocator);
  }
  // An empty map is stored as an empty array, so the next load still finds a record and returns
  // true.
  local->SetRecordForKey(GetDataKey(), record);
  local->Flush();
}

bool UserCharacterWeaponInfo::LoadUserCharacterdWeaponData() {
  weapons_.clear();
  UserLocalData* local = CommonContext::GetUserLocalData();
  const auto stored = local ? local->GetRecordForKey(GetDataKey()) : std::nullopt;
  if (!stored) return false;
  // The result tells whether a record was there, not whether it held a usable choice.
  if (!stored->IsArray()) return true;
  for (const rapidjson::Value& entry : stored->GetArray()) {
    const int base = Util::GetJsonInt(entry, "base_char_idx");
    const auto type = static_cast<CharacterWeaponType>(Util::GetJsonInt(entry, "weapon_type", -1));
    const std::string name = GetWeaponTypeName(type);
    if (base <= 0 || name.empty()) continue;
    // The choice is kept only if the player owns the costume with that weapon: for base 3 and
    // kSanta this looks for the row with "char_weapon_santa" and base_character_idx 3.
    const int character = ClientDb::GetNo("character", "weapon_type", name, "base_character_idx", base);
    if (LobbyContext::GetMyUserData()->IsOwnCharater(character)) SetWeaponType(base, type);
  }
  return true;
}

void UserCharacterWeaponInfo::LoadUserCharacterWeaponInfo() {
  // Loading has to come first: it clears the map, so defaults set before it would be lost, and
  // they are meant only for the bases it left without a choice.
  LoadUserCharacterdWeaponData();
  CheckAndSetDefaultUserCharacterWeaponInfo();
}
