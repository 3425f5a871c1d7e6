#pragma once

#include <array>
#include <string>

// The choices of the launcher for test battles, as the device keeps them. Where something is chosen from a
// list this is its place in it, and -1 is none.
struct BattleTestConfig {
  static constexpr const char* kKey = "btc";
  static constexpr int kSkills = 4;  // fire, water, light, the friend's

  std::array<int, kSkills> skills{1, 1, 1, 1};
  std::array<int, kSkills> magicStoneAbilities{-1, -1, -1, -1};
  int phase = 1;
  int levelUp = 1;  // of the cards
  int cardGrade = 1;
  int characterNo = 1;
  int basicWeaponNo = 1;  // the character whose weapon it is
  std::array<bool, 3> items{true, true, true};
  std::array<bool, 4> overlays{};       // hit shapes, damage, entities, phase
  std::array<int, 4> combinationNos{};  // 0 is none

  // Scrambled text. What an older version did not have, or what can't be read, gets its default.
  void WriteTo(std::string& text) const;
  void ReadFrom(const std::string& text);

  // One value by its name in the text, as the command line gives it; false for an unknown name.
  bool Set(const std::string& name, const std::string& value);
};
