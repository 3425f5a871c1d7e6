/*
 * Checks that the choices for a test battle can be set by name and survive being stored, and that
 * texts of lower versions are filled up with defaults. Read wraps plain JSON in the XOR and base64
 * layers that ReadFrom takes off, so the cases can be written legibly.
 */
#include "game/battle/session/battle_test_config.h"

#include <gtest/gtest.h>

#include "game/app/util_crypto.h"

namespace {

BattleTestConfig Read(const std::string& json) {
  BattleTestConfig config;
  config.ReadFrom(base64_encode(Util::XOROperation(json)));
  return config;
}

TEST(BattleTestConfig, KeepsEveryChoiceUnderItsName) {
  const char* names[] = {"fire_skill_selected_index",
                         "friend_skill_ms_selected_index",
                         "phase",
                         "use_item2",
                         "basic_weapon_no",
                         "show_phase_progress",
                         "cc4_no"};
  BattleTestConfig config, read;
  // "1" is valid for numbers and flags alike, so one value serves all names.
  for (const char* name : names) EXPECT_TRUE(config.Set(name, "1")) << name;
  EXPECT_FALSE(config.Set("phases", "1"));
  // A number unlike the ones set above shows that the phase itself was stored.
  config.phase = 1011;
  std::string text;
  config.WriteTo(text);
  read.ReadFrom(text);
  EXPECT_EQ(read.phase, 1011);
  EXPECT_EQ(read.skills[0], 1);
  EXPECT_EQ(read.magicStoneAbilities[3], 1);
  EXPECT_EQ(read.overlays, (std::array{false, false, false, true}));
  EXPECT_EQ(read.combinationNos[3], 1);
}

TEST(BattleTestConfig, OlderTextsGetWhatTheyLack) {
  const BattleTestConfig six =
      Read(R"({"version": 6, "character_no": 3, "cc1_no": 5, "show_entity_count": true})");
  EXPECT_EQ(six.basicWeaponNo, 3);
  // The text has 5 for cc1_no, but a version 6 text is not asked for combinations.
  EXPECT_EQ(six.combinationNos[0], 0);
  EXPECT_TRUE(six.overlays[2]);
  const BattleTestConfig three = Read(R"({"version": 3, "phase": 7, "friend_skill_selected_index": 9})");
  EXPECT_EQ(three.phase, 7);
  // The 9 is ignored at version 3 and the default 1 stays, while the phase is still taken over.
  EXPECT_EQ(three.skills[3], 1);
  EXPECT_EQ(three.magicStoneAbilities[0], -1);
  // Without a version the phase is dropped too, and character_no names the weapon: 4 goes to
  // basicWeaponNo and the character becomes 1.
  const BattleTestConfig first = Read(R"({"character_no": 4, "phase": 7})");
  EXPECT_EQ(first.phase, 1);
  EXPECT_TRUE(first.items[2]);
  EXPECT_EQ(first.characterNo, 1);
  EXPECT_EQ(first.basicWeaponNo, 4);
  EXPECT_EQ(Read("no JSON").basicWeaponNo, 0);
}

}  // namespace
