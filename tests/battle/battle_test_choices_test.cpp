/*
 * Drives the choices for a test battle in both ways they can be made, by presses that step through
 * the tables and by a line of named values, and checks the battle data that results. The fixture
 * writes small tables before the run starts. Their numbers have gaps and shared types on purpose
 * of the checks: stepping has to follow the rows that exist, not count upwards.
 */
#include "game/screens/battle_prep/battle_test_choices.h"

#include <gmock/gmock.h>

#include "tests/support/run_test.h"

namespace {

using testing::ElementsAre;

class BattleTestChoicesTest : public RunTest {
 protected:
  BattleTestChoicesTest() {
    WriteResource("GameRes/common_const.xml", "<root><max_card_grade>6</max_card_grade></root>");
    // Card 1 has two types, so more than one slot can offer it.
    WriteTable("card", R"(<card no="1" id="a"><type>fire,water</type></card>
        <card no="2" id="b"><type>fire</type></card><card no="3" id="c"><type>water</type></card>
        <card no="4" id="d"><type>light</type><today_card_type>light</today_card_type></card>)");
    // The stone belongs to card 2 through its group and leads to ability 21, which the next table
    // describes.
    WriteTable("magic_stone_total",
               R"(<magic_stone_total no="1" id="s"><special_ability_group>card_2</special_ability_group>
        <special_ability_1_no>21</special_ability_1_no></magic_stone_total>)");
    WriteTable("magic_stone_ability",
               R"(<magic_stone_ability no="21" id="magic_stone_2_special_ability_1"><idx>21</idx>
        <type_sub_data_max_1>1.5</type_sub_data_max_1></magic_stone_ability>)");
    WriteTable("card_combination", R"(<card_combination no="5" id="e"/><card_combination no="8" id="f"/>)");
    // Characters 2 and 12 share the base 2, which makes both of them weapons for character 2.
    WriteTable("character", R"(<character no="1" id="x"><base_character_idx>1</base_character_idx></character>
        <character no="2" id="y"><base_character_idx>2</base_character_idx></character>
        <character no="12" id="z"><base_character_idx>2</base_character_idx></character>)");
    WriteTable("phase", R"(<phase no="1" id="p"><phase_set>1</phase_set></phase>
        <phase no="5010" id="q"><phase_set>6</phase_set><battle_type>stage_battle</battle_type></phase>)");
    WriteTable("stage", R"(<stage no="3" id="r"><start_phase>5010</start_phase></stage>)");
    StartRun();
  }
};

TEST_F(BattleTestChoicesTest, PressesStepThroughWhatThereIs) {
  BattleTestChoices choices;
  choices.Load();
  choices.NextSkill(0);
  choices.NextSkill(1);
  // Both slots can reach card 1, but a card may be held by one of them only.
  EXPECT_NE(choices.GetCard(0), choices.GetCard(1));

  choices.ClearFriend();
  // The friend's slot steps through the four cards and then through -1, no card, before it would
  // start again.
  for (int card : {1, 2, 3, 4, -1}) {
    choices.NextSkill(BattleTestChoices::kFriend);
    EXPECT_EQ(choices.GetCard(BattleTestChoices::kFriend), card);
  }
  choices.NextCharacter();
  // Character 2 begins with its own weapon, so the first press goes to 12 and the second returns
  // to 2.
  for (int weapon : {12, 2}) {
    choices.NextWeapon();
    EXPECT_EQ(choices.Get().basicWeaponNo, weapon);
  }
  choices.NextCombination(0);
  choices.NextCombination(1);
  // Two combinations exist and both are taken, so the third place stays 0 instead of repeating
  // one.
  choices.NextCombination(2);
  EXPECT_THAT(choices.Get().combinationNos, ElementsAre(5, 8, 0, 0));
  // Going back from the first phase wraps to the last, 5010, and going on from there wraps to 1.
  choices.PreviousPhase();
  EXPECT_EQ(choices.Get().phase, 5010);
  choices.NextPhase();
  EXPECT_EQ(choices.Get().phase, 1);
}

TEST_F(BattleTestChoicesTest, NamedValuesBecomeABattle) {
  BattleTestChoices choices;
  choices.Load();
  choices.Apply(
      "phase=5010 character_no=12 fire_skill_selected_index=1 fire_skill_ms_selected_index=0 "
      "friend_skill_selected_index=3 cc2_no=8 card_grade=99 level_up=25 use_item3=true seed=7");
  const BattleInitData data = choices.MakeInitData();
  // Neither number is named in the text: set 6 comes from the row of phase 5010, and stage 3 is
  // the one that starts with this phase.
  EXPECT_EQ(data.phase_set_no, 6);
  EXPECT_EQ(data.stage_no, 3);
  EXPECT_EQ(data.weapon_character_no, 12);
  EXPECT_TRUE(data.use_one_off_mana_recovery);
  EXPECT_EQ(data.seed, 7);
  // Only the second place was filled. Empty places are left out, so the list has one entry.
  EXPECT_THAT(data.card_combination_nos, ElementsAre(8));
  // A grade above the constant's 6 falls back to 1 and is not cut to 6.
  EXPECT_EQ(data.card_skills[0].grade, 1) << "there is no grade 99";
  EXPECT_EQ(data.card_skills[0].level, 25);
  ASSERT_EQ(data.card_skills[0].abilities.size(), 1u);
  // Index 1 among the fire cards is card 2, since indices count from 0, and its stone's first
  // ability is 21.
  EXPECT_EQ(data.card_skills[0].abilities[0].ability_no, 21);
  EXPECT_EQ(data.card_skills[3].skill_type, BattleSkillType::kFriendLightCard);

  choices.Save();
  // A second object sees the phase, so Save keeps it outside the first.
  BattleTestChoices next;
  next.Load();
  EXPECT_EQ(next.Get().phase, 5010);
}

}  // namespace
