/*
 * Checks the player's ship by feeding touches, events and frames to a spawned entity and reading
 * back its position, its events and the shared values in CommonVars. The fixture writes the
 * constants the tests calculate with and remembers where each finger was last, so a touch carries
 * its own previous place. Movement is gathered when a touch arrives but shows only after the next
 * Step, so the tests touch first and step afterwards. The last test drives ShipTilt alone, without
 * stage or frames, and looks at the names of its sequences.
 */
#include <limits>

#include "engine/base/director.h"
#include "engine/input/touch_dispatcher.h"
#include "game/app/common_vars.h"
#include "game/battle/combat/ship_tilt.h"
#include "game/battle/entity/battle_entity.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class PlayerTest : public BattleStage {
 protected:
  // Expected numbers below rest on these values: finger movement is doubled, a hit protects for
  // one second, and gold of level 2 is worth 10.
  PlayerTest() {
    WriteConstants(R"(<player_move_sensitive_low>2</player_move_sensitive_low>
        <player_invincible_time_on_damaged>1</player_invincible_time_on_damaged>
        <drop_gold_lv2_ammount>10</drop_gold_lv2_ammount>)");
    CommonVars::SetFloat(CommonVars::kPlayGauge, 1);
  }

  // The buffs must be defined before anything is collected, because collecting spawns them by id.
  // The two with src_id take over the category of magnet_buff, which is why a test can count all
  // three in one list.
  BattleEntity* SpawnPlayer() {
    Define(R"(<entity_template id="magnet_buff" category="player_buff" control_class="empty_control"/>
              <entity_template id="shield_buff" src_id="magnet_buff"/>
              <entity_template id="bomb_attack" src_id="magnet_buff"/>)");
    return Spawn(R"(<entity_template category="player" control_class="player">
        <player_control_data screen_pos_y_min="150" screen_pos_y_max="250" trace_speed="10" trace_gradient="2"
          tilt_force_abs_min="10" tilt_force_abs_max="60" tilt_force_attn_time="0.2" tilt_force_fix_frame="2"
          center_to_side_step_min="1" center_to_side_step_max="6" side_to_center_step_max="5"/>
        <attackee hp="100"/><freeze/></entity_template>)");
  }
  // A finger comes down and moves; the place counts up.
  void Touch(int id, engine::Vec2 to) {
    // The old place has to be read before it is overwritten below. A finger that is not in the map
    // yet gets its own place as the previous one, so coming down moves nothing.
    const auto found = fingers_.find(id);
    const engine::Vec2 from = found == fingers_.end() ? to : found->second;
    engine::Touch touch{.id = id, .location = to, .previous = from};
    if (found == fingers_.end())
      engine::TouchDispatcher::Get().Began(touch);
    else
      engine::TouchDispatcher::Get().Moved(touch);
    fingers_[id] = to;
  }
  // Forgetting the finger makes the next Touch with this id a new beginning instead of a long jump
  // from the old place.
  void Lift(int id) {
    engine::TouchDispatcher::Get().Ended({.id = id, .location = fingers_[id], .previous = fingers_[id]});
    fingers_.erase(id);
  }

 private:
  std::map<int, engine::Vec2> fingers_;
};

// With the factor 2, 30 to the right turns 320 into 380, and the upward part is ignored. Finger 2
// changes nothing while finger 1 steers, so only the 10 of finger 1 counts: 400. The next 360
// would lead to 1120 and ends at 615, which is 25 from the right edge. After the lift finger 2 may
// steer, and its 300 to the left stops at 25.
TEST_F(PlayerTest, FollowsOneFingerInTheSameFrame) {
  BattleEntity* ship = SpawnPlayer();
  EXPECT_EQ(ship->GetPosition(), (engine::Vec2{320, 150}));
  Touch(1, {100, 100});
  Touch(1, {130, 300});
  Step();
  EXPECT_EQ(ship->GetPosition(), (engine::Vec2{380, 150}));
  Touch(2, {200, 100});
  Touch(2, {300, 100});
  Lift(2);
  Touch(1, {140, 300});
  Step();
  EXPECT_EQ(ship->GetPositionX(), 400);
  Touch(1, {500, 300});
  Step();
  EXPECT_EQ(ship->GetPositionX(), 615);
  Lift(1);
  Touch(2, {300, 100});
  Touch(2, {0, 100});
  Step();
  EXPECT_EQ(ship->GetPositionX(), 25);
}

// The flame takes part in movement only from its birth on: the first 30 are not for it, and the
// later (10, 20) is doubled to (20, 40). Unlike the ship it also follows upwards.
TEST_F(PlayerTest, AFlameFollowsTheFingerThatSteersAlready) {
  SpawnPlayer();
  Touch(1, {100, 100});
  Touch(1, {130, 100});
  BattleEntity* flame =
      Spawn("<entity_template category='player_attack' control_class='touch_move_control'/>", {320, 480});
  Touch(1, {140, 120});
  Step();
  EXPECT_EQ(flame->GetPosition(), (engine::Vec2{340, 520}));
}

TEST_F(PlayerTest, StandsHigherInNarrowWindows) {
  // Both sizes must be set before the spawn, since the height is read right after it without a
  // Step.
  engine::Director::Get().SetFrameSize(540, 960);
  engine::Director::Get().SetDesignSize(540, 960);
  EXPECT_NEAR(SpawnPlayer()->GetPositionY(), 250 * 540 / 640.f, 0.01f);
}

// Each value blocks alone. The 50 made during the block are not caught up later, while the next 10
// give 20 as usual.
TEST_F(PlayerTest, MovementWhileItMayNotMoveIsLost) {
  BattleEntity* ship = SpawnPlayer();
  Touch(1, {100, 100});
  float x = 100;
  for (float* block : {&CommonVars::GetFloatRef(CommonVars::kManaRecoveryOfferTime),
                       &CommonVars::GetFloatRef(CommonVars::kResumeCountTime),
                       &CommonVars::GetFloatRef(CommonVars::kCloseBattleProgress)}) {
    const float before = ship->GetPositionX();
    *block = 0.5f;
    Touch(1, {x += 50, 100});
    *block = 0;
    Step();
    EXPECT_EQ(ship->GetPositionX(), before);
    Touch(1, {x += 10, 100});
    Step();
    EXPECT_EQ(ship->GetPositionX(), before + 20);
  }
}

// The 10 moved before the freeze are kept and give 20 after it, while the 90 moved during it are
// lost. 29 frames end just short of the half second and 31 just past it.
TEST_F(PlayerTest, FrozenItStandsStill) {
  BattleEntity* ship = SpawnPlayer();
  Touch(1, {100, 100});
  Touch(1, {110, 100});
  ship->BroadCastEvent(Freeze{0.5f, 1});
  Touch(1, {200, 100});
  TakeEvents(ship);
  Step(29);
  EXPECT_EQ(ship->GetPositionX(), 320);
  EXPECT_THAT(TakeEvents(ship), IsEmpty());
  Step(2);
  EXPECT_EQ(ship->GetPositionX(), 340);
  EXPECT_EQ(TakeEvents(ship).front(), "sequence idle 0");
}

// The second of protection ends between frame 59 and frame 61. Had the later half second replaced
// it, the check after 59 frames would fail.
TEST_F(PlayerTest, IsSafeForAWhileAfterAHit) {
  BattleEntity* ship = SpawnPlayer();
  ship->BroadCastEvent(Damaged{1, false, -1});
  EXPECT_FALSE(ship->CanBeAttacked());
  ship->BroadCastEvent(BecomeInvincible{0.5f});  // shorter: changes nothing
  Step(59);
  EXPECT_FALSE(ship->CanBeAttacked());
  Step(2);
  EXPECT_TRUE(ship->CanBeAttacked());
}

TEST_F(PlayerTest, UsesWhatItCollects) {
  BattleEntity* ship = SpawnPlayer();
  const auto collect = [&](BattleLooteeEffect::Define effect, float amount) {
    ship->BroadCastEvent(Looted{effect, amount, 0.5f});
  };
  const auto countBuffs = [&] {
    return GetPlayground()->GetEntityList(BattleEntityData::kPlayerBuff).size();
  };
  // A second magnet replaces the time even when it is shorter, so 8 becomes 5, but a shield keeps
  // the longer time, so 15 stays. In both cases the buff that is already there is not doubled.
  collect(BattleLooteeEffect::kMagnet, 8);
  collect(BattleLooteeEffect::kMagnet, 5);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kMagnetTime), 5);
  EXPECT_EQ(countBuffs(), 1u);
  collect(BattleLooteeEffect::kShield, 15);
  collect(BattleLooteeEffect::kShield, 10);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kShieldTime), 15);
  EXPECT_EQ(countBuffs(), 2u);
  collect(BattleLooteeEffect::kBomb, 0);
  EXPECT_EQ(countBuffs(), 3u);
  collect(BattleLooteeEffect::kGold, 2);
  collect(BattleLooteeEffect::kGold, 9);  // no such level
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kGold), 10);
  CommonVars::SetBool(CommonVars::kPermanentPowerUp, true);
  collect(BattleLooteeEffect::kPowerUp, 3);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kPowerUpTime), std::numeric_limits<float>::max());
}

// The sequences that a ship shows, each until the next begins.
std::vector<std::string> Lean(ShipTilt& tilt, float targetX, int frames, bool falls = false) {
  std::vector<std::string> shown;
  for (int i = 0; i < frames; ++i) {
    if (tilt.Update(targetX, falls, 1 / 30.f + 1e-4f)) shown.push_back(tilt.GetSequence(targetX < 320));
  }
  return shown;
}

TEST_F(PlayerTest, LeansAsFarAsItIsPulled) {
  pugi::xml_document data;
  data.load_string(R"(<data trace_speed="8" trace_gradient="2" tilt_force_abs_min="10" tilt_force_abs_max="60"
      tilt_force_attn_time="0.1" tilt_force_fix_frame="3" center_to_side_step_min="1"
      center_to_side_step_max="4" side_to_center_step_max="3" new_tilt_force_limit_hurdle="0.8"/>)");
  ShipTilt tilt;
  tilt.Prepare(TemplateReader(data.document_element()), 320);
  // Halfway between the steps 1 and 4 lies 2.5, which is cut to 2.
  EXPECT_EQ(tilt.GetCenterToSideSequenceStep(0.5f), 2);
  // The tilt keeps its state from one call to the next, so the order of these calls matters. A
  // target 5 away from 320 is below the smallest force of 10 and shows nothing.
  EXPECT_THAT(Lean(tilt, 325, 10), IsEmpty());
  EXPECT_THAT(Lean(tilt, 600, 40), ElementsAre("right_a_01", "right_a_02", "right_a_03", "right_a_04",
                                               "right_b_01", "right_b_02", "right_b_03", "idle"));
  // It has arrived near 600 by now, so 500 pulls to the left although it lies in the right half.
  EXPECT_THAT(Lean(tilt, 500, 2), ElementsAre("left_a_01", "left_a_02"));
  // Torn to the other side it comes back in double steps.
  EXPECT_THAT(Lean(tilt, 900, 5), ElementsAre("left_b_01", "left_b_03", "idle", "right_a_01", "right_a_02"));
  // A fall shows one sequence and is final: later pulls no longer change the picture.
  EXPECT_THAT(Lean(tilt, 200, 5, true), ElementsAre("fall_right"));
  EXPECT_THAT(Lean(tilt, 900, 5), IsEmpty());
}

}  // namespace
