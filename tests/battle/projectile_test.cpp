/*
 * Checks the flight of projectiles: speed, homing, waiting, ending and what a hit changes. Each
 * test builds a template from attributes with Shot, spawns it, lets time pass in fixed steps and
 * compares place or angle with a calculated value. Rotation 0 faces up and 90 faces right. Shots
 * that may be gone by the time of the check are kept as tags, not as pointers, because asking the
 * playground for a tag gives null once they have left.
 */
#include "tests/battle/battle_stage.h"

namespace {

using testing::FloatNear;

constexpr const char* kTarget =
    R"(<entity_template category="monster" control_class="empty_control" grade="1">
    <attackee hp="50"/><collidee collision_type="circle"><circle_collision_data radius="20"/></collidee>
  </entity_template>)";

// The numbers become attributes of the control data and the inside becomes its children, such as
// filters or events.
std::string Shot(const std::string& numbers, const std::string& inside = "") {
  return "<entity_template category='player_attack' control_class='projectile'><projectile_control_data " +
         numbers + ">" + inside + "</projectile_control_data></entity_template>";
}

TEST_F(BattleStage, ShotsFlyWhereTheyFace) {
  BattleEntity* straight =
      Spawn(Shot("init_speed='100' max_speed='100'"), {.position = {{100, 100}}, .rotation = 90});
  BattleEntity* faster = Spawn(Shot("max_speed='150' acceleration='100' acceleration_delay='1'"), {200, 100});
  BattleEntity* unlimited = Spawn(Shot("init_speed='100'"), {300, 100});
  Step(10, 0.1f);
  EXPECT_THAT(straight->GetPositionX(), FloatNear(200, 0.1f));
  EXPECT_EQ(straight->GetPositionY(), 100);
  EXPECT_EQ(unlimited->GetPositionY(), 100);  // nothing allows it a speed
  Step(20, 0.1f);
  // After the second of delay speed grows by 10 a frame, from 10 up to 150. These 15 frames of 0.1
  // seconds cover 120, and the remaining five at full speed cover 75.
  EXPECT_THAT(faster->GetPositionY(), FloatNear(100 + 120 + 75, 15));
}

// The monster lies 45 degrees to the right of the heading. The search angle counts to each side,
// so 60 reaches it and 30 does not. At 90 degrees a second, the half second below is just enough
// to turn to it.
TEST_F(BattleStage, ShotsTurnToEnemiesInTheirCone) {
  BattleEntity* monster = Spawn(kTarget, {400, 400});
  const std::string numbers = "init_speed='200' max_speed='200' turn_speed='90' ";
  BattleEntity* wide = Spawn(Shot(numbers + "search_angle='60'"), {200, 200});
  BattleEntity* narrow = Spawn(Shot(numbers + "search_angle='30'"), {200, 200});
  BattleEntity* picky =
      Spawn(Shot(numbers + "search_angle='60'",
                 "<target_filtering><entity type='species' species=''/></target_filtering>"),
            {200, 200});
  Step(15, 1 / 30.f);
  EXPECT_THAT(wide->GetRotation(), FloatNear(45, 5));
  EXPECT_EQ(narrow->GetRotation(), 0);
  EXPECT_EQ(picky->GetRotation(), 0);
  // Without its target it flies on.
  monster->BroadCastEvent(Remove{});
  Step(3);
  EXPECT_GT(wide->GetPositionY(), 280);
}

// The waiting shot stands for its half second and then flies without a target, about 100 in the
// second half of the time. The other one leaves in its first frame.
TEST_F(BattleStage, ShotsWithoutTargetWaitOrLeave) {
  BattleEntity* waiting = Spawn(Shot("init_speed='200' max_speed='200' search_angle='90' "
                                     "only_moving_target='true' only_moving_target_start_delay='0.5'"),
                                {200, 200});
  const int leaving =
      Spawn(Shot("init_speed='200' max_speed='200' search_angle='90' disappear_when_no_target='true'"))
          ->GetTag();
  Step();
  EXPECT_EQ(GetPlayground()->GetEntity(leaving), nullptr);
  Step(10, 0.1f);
  EXPECT_THAT(waiting->GetPositionY(), FloatNear(300, 25));
}

TEST_F(BattleStage, ShotsEndInTimeOrBeyondTheEdge) {
  const int brief = Spawn(Shot("life_time='0.5'"))->GetTag();
  const int outside = Spawn(Shot(""), {-10, 200})->GetTag();
  const int free = Spawn(Shot("boundary_check_disable='true'"), {-10, 200})->GetTag();
  Step(4, 0.1f);
  EXPECT_NE(GetPlayground()->GetEntity(brief), nullptr);
  EXPECT_EQ(GetPlayground()->GetEntity(outside), nullptr);
  Step(3, 0.1f);
  EXPECT_EQ(GetPlayground()->GetEntity(brief), nullptr);
  EXPECT_NE(GetPlayground()->GetEntity(free), nullptr);
}

// Spinning does not bend the path: it flies up for a second while it turns to 90 degrees. The hit
// then sends it the way it faces, to the right. Its speed would fall from 300 to 50 but stops at
// the limit of 100, so x grows by 100 and y stays.
TEST_F(BattleStage, HitsSlowShotsAndTurnThem) {
  BattleEntity* shot = Spawn(Shot("init_speed='300' max_speed='300' rotation_type='spin' spin_speed='90' "
                                  "slow_down_on_attack='250' slow_down_limit='100'",
                                  "<event type='move_direction_change_when_attack' max_count='1'/>"),
                             {100, 100});
  Step(10, 0.1f);
  EXPECT_THAT(shot->GetPosition().y, FloatNear(400, 1));
  shot->BroadCastEvent(AttackHit{1, 10});
  Step(10, 0.1f);
  EXPECT_THAT(shot->GetPosition().x, FloatNear(200, 1));
  EXPECT_THAT(shot->GetPosition().y, FloatNear(400, 1));
}

}  // namespace
