#pragma once

#include <map>

#include "game/data/game_types.h"

// Which weapon the player chose for each character. It is remembered on the device alone.
class UserCharacterWeaponInfo {
 public:
  static const char* GetDataKey() { return "user_character_weapon_info"; }

  static const char* GetWeaponTypeName(CharacterWeaponType type);  // as in table "character"; "" for none

  void Init() { weapons_.clear(); }
  CharacterWeaponType GetWeaponType(int characterNo) const;
  void SetWeaponType(int baseCharacterIndex, CharacterWeaponType type) {
    weapons_[baseCharacterIndex] = type;
  }
  void SetCharacterWeaponData(int characterNo);  // nothing when the player doesn't own it
  CharacterWeaponType GetBestBonusWeaponType(int baseCharacterIndex) const;
  // What a character adds in percent: that of its best costume which the player owns, whichever it wears.
  struct Bonus {
    int gold = 0, score = 0;
  };
  Bonus GetBestBonus(int characterNo) const;
  void CheckAndSetDefaultUserCharacterWeaponInfo();

  void SaveUserCharacterWeaponData() const;
  bool LoadUserCharacterdWeaponData();
  void LoadUserCharacterWeaponInfo();  // after every login

 private:
  std::map<int, CharacterWeaponType> weapons_;  // by base character
};
