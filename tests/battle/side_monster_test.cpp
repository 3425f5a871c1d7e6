/*
 * Spawns monsters from small XML templates, steps the battle in fixed frames and checks how a
 * monster's entrance and its side sweep follow on each other. Expected positions rest on the sum
 * of all frames stepped since the spawn. Events read with TakeEvents are gone afterwards, so the
 * next read shows newer ones only.
 */
#include "tests/battle/battle_stage.h"

namespace {

using testing::ElementsAre;
using testing::FloatNear;

TEST_F(BattleStage, MonstersComeInGrowAndThenSweep) {
  BattleEntity* monster = Spawn(R"(<entity_template category="monster" control_class="flying_scull">
      <flying_scull_control_data>
        <entrance_module duration="1" pos_y_move="-200" scale_control="true"/>
        <caret_move_module side_move_duration="2"/>
      </flying_scull_control_data></entity_template>)",
                                {160, 900});
  EXPECT_EQ(monster->GetScale(), 0);
  // Half of the entrance has passed: 0.5 of 1 second moves it by 100 of the 200, from 900 to 800.
  // The scale runs ahead of the move, at 0.625 and not 0.5.
  Step(5, 0.1f);
  EXPECT_EQ(monster->GetPosition(), (engine::Vec2{160, 800}));
  EXPECT_FLOAT_EQ(monster->GetScale(), 0.625f);
  EXPECT_THAT(TakeEvents(monster), ElementsAre("added"));

  // The sweep begins in the frame in which it arrives, and crosses the middle in its time.
  Step(6, 0.1f);
  EXPECT_EQ(monster->GetScale(), 1);
  EXPECT_THAT(TakeEvents(monster), ElementsAre("entrance finished"));
  EXPECT_THAT(monster->GetPositionX(), FloatNear(160, 20));
  // The sweep is mirrored at x 320, from 160 to 480. After 2.0 seconds in all, one of them
  // sweeping, it is near 320, after 3.0 near 480 and after 5.1 back near 160.
  Step(9, 0.1f);
  EXPECT_THAT(monster->GetPositionX(), FloatNear(320, 25));
  Step(10, 0.1f);
  EXPECT_THAT(monster->GetPositionX(), FloatNear(480, 5));
  EXPECT_EQ(monster->GetPositionY(), 700);
  Step(21, 0.1f);
  EXPECT_THAT(monster->GetPositionX(), FloatNear(160, 12));
}

TEST_F(BattleStage, WithAWidthMonstersSweepOutwards) {
  const std::string monster = R"(<entity_template category="monster" control_class="treant">
      <treant_control_data>
        <entrance_module/><caret_move_module side_move_dist="100" side_move_duration="1" up_move="30"/>
      </treant_control_data></entity_template>)";
  BattleEntity* left = Spawn(monster, {200, 700});
  BattleEntity* right = Spawn(monster, {440, 700});
  Step(6, 0.1f);  // the first brings them in
  // Half a second covers 50 of the 100: 200 - 50 on the left, 440 + 50 on the right. up_move is
  // reached in full halfway, 700 + 30.
  EXPECT_THAT(left->GetPosition().x, FloatNear(150, 1));
  EXPECT_THAT(right->GetPosition().x, FloatNear(490, 1));
  EXPECT_THAT(left->GetPosition().y, FloatNear(730, 1));
}

// Empty data, zeros and -1: they stand where they are, and nothing is divided by 0.
TEST_F(BattleStage, WithoutNumbersMonstersStandStill) {
  for (const char* numbers :
       {"", "<entrance_module/><caret_move_module/>",
        R"(<entrance_module duration="-1"/><caret_move_module side_move_duration="-1"/>)"}) {
    BattleEntity* monster = Spawn(R"(<entity_template category="monster" control_class="elder">
        <elder_control_data>)" + std::string(numbers) +
                                      "</elder_control_data></entity_template>",
                                  {100, 700});
    // A frame without any time comes first, as elapsed time and duration are then both 0.
    Step(1, 0);
    Step(30);
    EXPECT_THAT(monster->GetPositionX(), FloatNear(100, 0.01f)) << numbers;
    EXPECT_EQ(monster->GetPositionY(), 700) << numbers;
    EXPECT_EQ(monster->GetScale(), 1) << numbers;
  }
}

TEST_F(BattleStage, HeavyHitsSlowTheSweepForAWhile) {
  const std::string monster = R"(<entity_template category="monster" control_class="caret_move_control">
      <caret_move_control_data><entrance_module/>
        <caret_move_module side_move_duration="1" max_side_move_duration="9">
          <variable_side_move_data var_duration_factor_on_damaged="4" damage_cut_line="10" restore_delay_duration_after_damaged="1" restore_duration="1"/>
        </caret_move_module>
      </caret_move_control_data></entity_template>)";
  BattleEntity* calm = Spawn(monster, {120, 700});
  BattleEntity* hurt = Spawn(monster, {120, 700});
  Step();
  // The cut line itself does not slow: 10 is still calm, 11 is a heavy hit.
  calm->BroadCastEvent(Damaged{10, false, -1});
  hurt->BroadCastEvent(Damaged{11, false, -1});
  Step(5, 0.1f);
  EXPECT_THAT(calm->GetPositionX(), FloatNear(320, 1));
  // At four times the duration an even sweep covers 400 * 0.5 / 4 = 50, hence 120 + 50 as the
  // bound.
  EXPECT_LT(hurt->GetPositionX(), 170);
  // Two seconds later it sweeps as before.
  Step(100);
  const float x = hurt->GetPositionX();
  Step(121);  // there and back
  EXPECT_THAT(hurt->GetPositionX(), FloatNear(x, 10));
}

}  // namespace
