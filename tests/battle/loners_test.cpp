/*
 * Drives monster controls that each follow a course of their own and compares places, looks and
 * events with values worked out from their data. The fixture puts a ship at (320, 100) and spawns
 * monsters above it, by default at (320, 800) with 100 hp. Tests move time with Step, at a
 * sixtieth of a second per frame or a given length, and hurt monsters by sending Damaged directly.
 * FindAll looks up by template id what a control has made.
 */
#include "game/app/common_vars.h"
#include "game/battle/battle_const.h"
#include "tests/battle/battle_stage.h"

namespace {

using engine::Vec2;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using testing::SizeIs;

// Monsters with a way of their own, above a ship.
class Loners : public BattleStage {
 protected:
  Loners() {
    // Written before any monster is made. The tracker that rushes past the ship needs these.
    WriteConstants(
        "<monster_passing_speed_multiplier>2</monster_passing_speed_multiplier>"
        "<monster_passing_speed_up_duration>10</monster_passing_speed_up_duration>");
    std::string templates;
    for (const char* id : {"normal", "wrapped", "puff", "dive"}) {
      templates += std::string("<entity_template category='decoration' control_class='empty_control' id='") +
                   id + "'/>";
    }
    Define(templates);
    // Its place is the aim of the bee's dive and the tracker's steering.
    ship = Spawn("<entity_template category='player' control_class='empty_control'/>", {320, 100});
  }

  BattleEntity* SpawnMonster(const std::string& control, const std::string& data, Vec2 place = {320, 800}) {
    return Spawn("<entity_template category='monster' control_class='" + control + "'><attackee hp='100'/>" +
                     data + "</entity_template>",
                 place);
  }
  void Hit(BattleEntity* monster, int damage) { monster->BroadCastEvent(Damaged{damage, false, -1}); }

  BattleEntity* ship;
};

TEST_F(Loners, BeesWeaveDrawBackAndDive) {
  // An EntityRef, as the bee is expected to be gone at the end.
  const EntityRef bee = SpawnMonster("assault_bee", R"(<assault_bee_control_data>
      <entrance_module duration="0.5" pos_x_move="-100"/><weave duration="1" count="2" speed="100"/><prepare duration="0.5"/>
      <assault max_speed="600" acceleration="1200" turn_speed="60"/></assault_bee_control_data>)",
                                     {400, 800});
  Step(30);
  // Half a second of entrance moves it by -100, from 400 to 300.
  EXPECT_NEAR(bee.Get()->GetPositionX(), 300, 1);
  Step(30);  // back to where it came from, and to and fro
  // The weave of one second has two legs of half a second. At speed 100 a leg is 50 long, so 300
  // becomes 350 and then 300 again.
  EXPECT_NEAR(bee.Get()->GetPositionX(), 350, 6);
  Step(30);
  EXPECT_NEAR(bee.Get()->GetPositionX(), 300, 6);
  Step(30);
  // In the half second of preparation it draws back upwards before it dives.
  EXPECT_GT(bee.Get()->GetPositionY(), 800);
  Step(75);
  // It reaches 600 after half a second and 150 units, then covers 450 more in the remaining 0.75
  // seconds.
  EXPECT_LT(bee.Get()->GetPositionY(), 500);
  EXPECT_NEAR(bee.Get()->GetPositionX(), 320, 60);
  Step(90);
  EXPECT_FALSE(bee);
}

// With 100 hp, a rate of 0.25 means that 25 damage makes the bat wrap itself.
constexpr const char* kBat =
    R"(<bat_idle_control_data idle_duration="3" invincible_duration="1" invincible_start_damage_rate="0.25"
    normal_visualize_template_id="normal" invincible_visualize_template_id="wrapped" switch_fx_template_id="puff"
    dive_template_id="dive" dive_preventing_species="boss"/>)";

TEST_F(Loners, BatsWrapThemselvesAfterHeavyHits) {
  BattleEntity* bat = SpawnMonster("bat_idle", kBat);
  for (const int hits : {1, 2}) {
    Hit(bat, 10);
    // The bat hands damage on to the entity that shows it, so that its look can react. 10 and 20
    // in all are still below the limit.
    EXPECT_THAT(TakeEvents(FindAll("normal").front()), Contains("damaged 10")) << hits;
  }
  // Now 30 in all, past 25.
  Hit(bat, 10);
  EXPECT_FALSE(bat->CanBeAttacked());
  EXPECT_THAT(FindAll("normal"), SizeIs(0));
  EXPECT_THAT(FindAll("wrapped"), SizeIs(1));
  // 1.1 seconds, just past the invincible second.
  Step(11, 0.1f);
  EXPECT_TRUE(bat->CanBeAttacked());
  EXPECT_THAT(FindAll("normal"), SizeIs(1));
  // One puff for wrapping up and one for unwrapping; nothing here removes them.
  EXPECT_THAT(FindAll("puff"), SizeIs(2));
  bat->BroadCastEvent(Destroyed{});
  Step();
  // The look must go when its bat goes, or it would stay on stage alone.
  EXPECT_THAT(FindAll("normal"), SizeIs(0));
}

TEST_F(Loners, BatsDiveUnlessTheirBossLives) {
  BattleEntity* boss =
      Spawn("<entity_template category='monster' species='boss' control_class='empty_control'/>");
  const EntityRef bat = SpawnMonster("bat_idle", kBat);
  // 3.3 seconds, past the idle time of 3, yet the living boss holds the bat back.
  Step(33, 0.1f);
  boss->BroadCastEvent(Remove{});
  Step(6, 0.1f);
  // The end of the boss does not release it at once: 0.6 seconds later it is still there, and
  // after 0.9 it has dived.
  EXPECT_TRUE(bat);
  Step(3, 0.1f);
  EXPECT_FALSE(bat);
  EXPECT_THAT(FindAll("normal"), SizeIs(0));
  // The bat does not dive itself. It leaves, and an entity of the dive template takes over.
  ASSERT_THAT(FindAll("dive"), SizeIs(1));
  EXPECT_EQ(FindAll("dive").front()->GetRotation(), 180);
}

TEST_F(Loners, ReturningBatsLeaveAnotherWhereTheyLand) {
  const EntityRef bat = SpawnMonster(
      "bat_return",
      R"(<bat_return_control_data speed="1000" pos_x_left="100" pos_x_right="100" pos_y_inv_top="200" pos_y_inv_bot="200"/>
      <spawner_list><spawner spawn_template_id="normal"/></spawner_list>)",
      {100, 100});
  Step(6, 0.1f);
  // 0.6 seconds at 1000 lead from 100 to 700.
  EXPECT_NEAR(bat.Get()->GetPositionY(), 700, 1);
  Step(2, 0.1f);
  EXPECT_FALSE(bat);
  // The landing height counts from the top: 960 - 200 = 760. Another full step would have reached
  // 800, so the new entity is put at the landing place, not where the flight overshot. Equal left
  // and right bounds fix x at 100.
  EXPECT_EQ(FindAll("normal").front()->GetPosition(), (Vec2{100, 760}));
}

class Golems : public Loners {
 protected:
  Golems() {
    Define(R"(<entity_template id="stone" category="monster" control_class="mini_golem"><attackee hp="9999"/>
          <mini_golem_data drop_speed="100" max_drop_stop_damage="20" damage_decrease_speed="10"/></entity_template>
        <entity_template id="ice" src_id="stone"/>
        <entity_template id="link" category="attack_controller" control_class="mini_golem_link">
          <mini_golem_link_data distance_limit="200" distance_level_2="150" level_1_visualize_template_id="slack" level_2_visualize_template_id="tense"/></entity_template>
        <entity_template id="slack" category="monster_attack" control_class="empty_control">
          <collider collision_type="box"><box_collision_data width="20" height="50"/></collider></entity_template>
        <entity_template id="tense" src_id="slack"/>)");
    // Five golems over a width of 400 stand 100 apart around x 320, from 120 to 520.
    group = SpawnMonster("mini_golem_group",
                         R"(<mini_golem_group_data element_1_count="3" element_2_count="2" width="400"
        element_1_template_id="stone" element_2_template_id="ice" link_template_id="link"/>)");
    Step();
  }
  EntityRef group;
};

TEST_F(Golems, StandInARowAndAreChained) {
  EXPECT_THAT(FindAll("stone"), SizeIs(3));
  EXPECT_THAT(FindAll("ice"), SizeIs(2));
  std::vector<BattleEntity*> beams = FindAll("slack");
  // Five golems need four links. This is asserted because the loop below indexes the list.
  ASSERT_THAT(beams, SizeIs(4));
  for (int i = 0; i < 4; ++i) {
    // The middle between neighbours: (120 + 220) / 2 = 170 for the first.
    EXPECT_FLOAT_EQ(beams[i]->GetPositionX(), 170 + 100 * i);
    EXPECT_FLOAT_EQ(beams[i]->GetRotation(), 90);
    // The beam is stretched to the gap: 100 divided by its box height of 50.
    EXPECT_FLOAT_EQ(beams[i]->GetCollisionScaleY(), 2);
  }
}

TEST_F(Golems, AreHeldUpByHitsAndFallTogether) {
  const EntityRef golem = FindAll("ice").front();
  const float start = golem.Get()->GetPositionY();
  Hit(golem.Get(), 10);
  Step(1, 0.1f);
  // Unhindered it would fall 100 * 0.1 = 10. A hit of 10, half of the 20 that stops it, takes a
  // quarter off.
  EXPECT_NEAR(golem.Get()->GetPositionY(), start - 7.5f, 0.01f);
  bool wasTense = false;
  // The held golem falls behind its neighbours, 100 to the side. Their distance passes 150 at a
  // lag of about 112, where the beam turns tense, and the limit of 200 at about 173. The golem
  // then goes, and the loop must stop before it uses the empty ref.
  for (int i = 0; i < 25 && golem; ++i) {  // the others fall on
    Hit(golem.Get(), 99);
    Step(1, 0.1f);
    wasTense = wasTense || !FindAll("tense").empty();
  }
  EXPECT_TRUE(wasTense);
  Step(2);
  // One broken link ends the whole row, with its links and beams.
  EXPECT_FALSE(group);
  EXPECT_THAT(FindAll("stone"), SizeIs(0));
  EXPECT_THAT(FindAll("link"), SizeIs(0));
  EXPECT_THAT(FindAll("slack"), SizeIs(0));
}

TEST_F(Loners, GeneratorsPushInTurns) {
  BattleEntity* generator = SpawnMonster(
      "dynamic_force", R"(<dynamic_force_control_data delay_force_active_time="2" active_force_duration="1"
      dynamic_init_force_angle="90" dynamic_force_acceleration="50"/>)");
  BattleEntity* shot = SpawnMonster("empty_control", "");
  // Throws away the events of its birth, so the later checks see forces alone.
  TakeEvents(shot);
  Step(15, 0.1f);
  // At 1.5 seconds the generator still rests. A newcomer is told the current state at once rather
  // than at the next change.
  generator->BroadCastEvent(RegisterWithForceGenerator{shot->GetTag()});
  // No entity has this tag; the generator has to put up with it.
  generator->BroadCastEvent(RegisterWithForceGenerator{9999});
  EXPECT_THAT(TakeEvents(shot), ElementsAre("dynamic force false 0 0"));
  Step(7, 0.1f);
  // At 2.2 seconds, past the delay of 2, the push is on with its angle and acceleration. At 3.2
  // its one second is over.
  EXPECT_THAT(TakeEvents(shot), ElementsAre("dynamic force true 90 50"));
  Step(10, 0.1f);
  EXPECT_THAT(TakeEvents(shot), ElementsAre("dynamic force false 0 0"));
}

constexpr const char* kTracker =
    R"(<tracking_monster_control_data speed_y="200" angle_max="45" tilt_angle="20" pass_heignt="100"
    stiff_duration="0.5" speed_multiplier_on_stiff="0.5"/>)";

TEST_F(Loners, TrackersSteerLeanAndRushPast) {
  const EntityRef tracker = SpawnMonster("tracking_monster", kTracker, {600, 500});
  Step(5, 0.1f);
  // At most 45 degrees off straight down, it can gain no more than 100 sideways while it falls
  // 100, here about 80.
  EXPECT_NEAR(tracker.Get()->GetPositionX(), 520, 12);
  EXPECT_NEAR(tracker.Get()->GetRotation(), -17, 4);
  Hit(tracker.Get(), 1);
  const float y = tracker.Get()->GetPositionY();
  Step(1, 0.1f);
  // While stiff it falls at half speed: 200 * 0.5 * 0.1 = 10.
  EXPECT_NEAR(tracker.Get()->GetPositionY(), y - 10, 0.1f);
  Step(17, 0.1f);
  const float x = tracker.Get()->GetPositionX();
  const float passing = tracker.Get()->GetPositionY();
  // The ship's height of 100 plus the pass height of 100: below 200 it no longer steers.
  EXPECT_LT(passing, 200);
  Step(3, 0.05f);
  EXPECT_EQ(tracker.Get()->GetPositionX(), x);
  // At 200 it would fall just 30 in 0.15 seconds, so more than 35 proves that it speeds up.
  EXPECT_LT(tracker.Get()->GetPositionY(), passing - 35);  // faster and faster
}

TEST_F(Loners, EnclosersPauseAndShrink) {
  BattleEntity* encloser = SpawnMonster("steady_encloser", R"(<steady_encloser_control_data speed_y="100"
      approach_phase_duration="1" stop_phase_duration="1" angle_max="45"/>)");
  Step(10, 0.1f);
  const float y = encloser->GetPositionY();
  // One second at 100, give or take one frame of 10.
  EXPECT_NEAR(y, 700, 11);
  Step(8, 0.1f);
  EXPECT_NEAR(encloser->GetPositionY(), y, 11);
  Hit(encloser, 50);
  Step(4, 0.1f);
  // 2.2 seconds in all, so the pause of one second is over and it falls again.
  EXPECT_LT(encloser->GetPositionY(), y - 10);
  EXPECT_FLOAT_EQ(encloser->GetScaleX(), 0.85f);
  // Having lost half its hp it looks 0.15 smaller, but its collision shrinks by half of that.
  EXPECT_FLOAT_EQ(encloser->GetCollisionScaleX(), 0.925f);
}

TEST_F(Loners, SpectorsAlsoMoveWhileAllOthersStandStill) {
  const EntityRef spector = SpawnMonster(
      "spector",
      R"(<spector_control_data life_duration="1" init_speed="100" turn_speed="90" turn_change_interval="0.5" max_angle="40"/>)");
  spector.Get()->SetRotation(0);
  // Step gets no time, as when all others stand still; the spector takes its time from this
  // variable. Two frames of 0.1 at speed 100 make 20.
  CommonVars::SetFloat(CommonVars::kClampedFrameTime, 0.1f);
  Step(2, 0);
  EXPECT_GT(Distance(spector.Get()->GetPosition(), {320, 800}), 15);
  // It changes course without turning its picture.
  EXPECT_EQ(spector.Get()->GetRotation(), 0);
  // 1.1 seconds, longer than its life of 1.
  Step(11, 0.1f);
  EXPECT_FALSE(spector);
}

TEST_F(Loners, SnakesKeepTheirSpeedAndSwing) {
  const BattleEntity* snake =
      SpawnMonster("twisting_monster",
                   R"(<twisting_monster_control_data speed="200" cycle_dist="314.159" direction="left"/>)");
  float left = 320, right = 320;
  Step();
  for (int i = 0; i < 120; ++i) {
    const Vec2 before = snake->GetPosition();
    Step();
    // The speed holds along the curve, not straight down, so the way per frame stays at 200 / 60
    // even where it swings.
    EXPECT_NEAR(Distance(before, snake->GetPosition()), 200 / 60.f, 0.2f);
    left = std::min(left, snake->GetPositionX());
    right = std::max(right, snake->GetPositionX());
    if (i == 10) {
      EXPECT_LT(snake->GetPositionX(), 315);
    }
  }
  // The swing is the cycle divided by two pi: 314.159 / 6.283 = 50 to either side of 320. The 400
  // units covered in 120 frames are enough to reach both ends.
  EXPECT_NEAR(left, 270, 1);
  EXPECT_NEAR(right, 370, 1);
}

TEST_F(Loners, WallsArePushedAside) {
  // Holds the wall itself, so its place can be read to the end whether or not it is still on
  // stage.
  const engine::Ref<BattleEntity> wall(SpawnMonster(
      "sliding_wall", R"(<sliding_wall_control_data speed_y="100" accel_y="100" max_velocity_x="80"
      damage_to_accel_x_coeff="5" accel_x_max="50" accel_x_slow_down="20"/>)"));
  Hit(wall.get(), 20);
  Step(10, 0.1f);
  // 20 damage times 5 would be 100, but acceleration is capped at 50. Fading by 20 a second, it
  // carries the wall about 25 - 20 / 6 = 22 in one second.
  EXPECT_NEAR(wall->GetPositionX(), 320 + 22, 5);
  // Speed grows before the move, so the ten steps are 11, 12 and so on up to 20, which makes 155.
  EXPECT_NEAR(wall->GetPositionY(), 800 - 155, 1);
  Step(20, 0.1f);
  const float x = wall->GetPositionX();
  Step(1, 0.1f);
  // No more than 80 sideways a second, so 8 in a step.
  EXPECT_LE(wall->GetPositionX(), x + 8);
}

TEST_F(Loners, CirclesBounceStopAndChange) {
  BattleEntity* circle =
      Spawn(R"(<entity_template category="monster" control_class="bouncing_circle"><attackee hp="1000"/>
      <bouncing_circle_control_data radius="50" init_speed="1000" top_bouncing_count="1" damage_to_stop="20" stop_duration="0.5" stop_cooltime="1" damage_to_change="30">
        <change acceleration_y="-500" sequence_name="cracked" bottom_bouncing_count="1"/></bouncing_circle_control_data></entity_template>)",
            {.position = Vec2{500, 800}, .rotation = 45});
  Step(2, 0.1f);
  // Each step leads about 71 right and 71 up, so x is near 641 after two. It turns at the side and
  // at the top, and two steps later both are smaller again.
  EXPECT_GT(circle->GetPositionX(), 600);
  Step(2, 0.1f);
  EXPECT_LT(circle->GetPositionX(), 600);
  EXPECT_LT(circle->GetPositionY(), 900);
  Step(7, 0.1f);
  const Vec2 place = circle->GetPosition();
  Hit(circle, 21);
  Step(5, 0.1f);
  // 21 is above damage_to_stop, so it stands for the whole half second.
  EXPECT_EQ(circle->GetPosition(), place);
  Hit(circle, 31);  // too soon to stop again
  EXPECT_THAT(TakeEvents(circle), Contains("sequence cracked"));
  Step(2, 0.1f);
  // Had the second hit stopped it as well, it would still be in its old place.
  EXPECT_NE(circle->GetPosition(), place);
}

}  // namespace
