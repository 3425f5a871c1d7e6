/*
 * Checks controls that move, place, limit or replace entities, mostly by comparing positions after
 * a few steps of known length. Speeds, durations and step lengths are chosen so that each expected
 * place can be worked out by hand. Entity and Moving write the templates as text, BattleStage
 * spawns them and advances the battle, and what happened is read from positions, events or a
 * lookup in the playground. Where an entity may be gone by the time of the check, its tag is kept
 * and looked up instead of its pointer.
 */
#include "engine/base/director.h"
#include "game/app/game_option.h"
#include "game/battle/content/movement/replace_spawn_module.h"
#include "tests/battle/battle_stage.h"

namespace {

using engine::Vec2;
using testing::Contains;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;
using testing::Not;

// An entity with this control and its data.
std::string Entity(const std::string& control, const std::string& data, const std::string& more = "",
                   const std::string& category = "monster") {
  return "<entity_template category='" + category + "' control_class='" + control + "'>" + data + more +
         "</entity_template>";
}

std::string Moving(const std::string& controls) {
  // The control itself does nothing, so what is seen in the tests comes from the move controls
  // alone.
  return Entity("empty_control", "<move>" + controls + "</move>");
}

TEST_F(BattleStage, MoveControlsAddUpUnlessOneWantsToBeAlone) {
  BattleEntity* both = Spawn(Moving("<patrol speed='60'/><rush y_pos='900' speed='60'/>"), {100, 500});
  BattleEntity* later = Spawn(Moving("<patrol speed='60'/><patrol speed='120'/>"), {100, 500});
  BattleEntity* off =
      Spawn(Moving("<patrol speed='60'/><rush on='false' y_pos='900' speed='60'/>"), {100, 500});
  BattleEntity* alone =
      Spawn(Moving("<patrol speed='60'/><rush only_alone='true' y_pos='900' speed='60' delay='1.05'/>"),
            {100, 500});
  Step(11, 0.1f);
  // At 60 a second a step is worth 6. The patrol gains 66 in 11 steps, but the rush uses its first
  // step to get going and gains 60 in the other ten.
  EXPECT_THAT(both->GetPositionX(), FloatNear(166, 0.1f));
  EXPECT_THAT(both->GetPositionY(), FloatNear(560, 0.1f));
  // Of two patrols the later one counts: 120 for 1.1 seconds gives 132. Added up they would give
  // 198.
  EXPECT_THAT(later->GetPositionX(), FloatNear(232, 0.1f));
  EXPECT_EQ(off->GetPositionY(), 500);
  // While it waits, the others go on.
  EXPECT_THAT(alone->GetPositionX(), FloatNear(166, 0.1f));
  Step(5, 0.1f);
  // The delay of 1.05 ran out in the eleventh step. Since then the rush has moved it alone, five
  // steps of 6, and the patrol no longer changes x.
  EXPECT_THAT(alone->GetPositionX(), FloatNear(166, 0.1f));
  EXPECT_THAT(alone->GetPositionY(), FloatNear(530, 0.1f));
}

TEST_F(BattleStage, RushesGoUpOrDownAndComeBack) {
  for (const int target : {700, 300}) {
    BattleEntity* monster =
        Spawn(Moving("<rush speed='1000' delay='0.1' y_pos='" + std::to_string(target) + "'/>"), {100, 500});
    Step(3, 0.1f);
    // A step is worth 100 here. The delay and the start use up two of the three steps, so one has
    // moved it; the next reaches the target, 200 away.
    EXPECT_EQ(monster->GetPositionY(), target > 500 ? 600 : 400);
    Step(1, 0.1f);
    EXPECT_EQ(monster->GetPositionY(), target);
    Step(4, 0.1f);
    // It comes back to exactly where it started, whichever way it went.
    EXPECT_EQ(monster->GetPositionY(), 500);
  }
}

TEST_F(BattleStage, BlackHolesPullWhatIsNear) {
  const std::string affected = Moving("<affected_by_black_hole/><patrol speed='60'/>");
  BattleEntity* near = Spawn(affected, {100, 500});
  BattleEntity* far = Spawn(affected, {100, 999});
  Spawn(Moving("<black_hole/>"), {300, 500});
  Step(1, 0.25f);
  // The near one is pulled 100 in a quarter of a second, and its patrol is silent meanwhile, or x
  // would be 215. The far one, some 538 away, is out of reach and just patrols 60 x 0.25 = 15.
  EXPECT_EQ(near->GetPosition(), Vec2(200, 500));
  EXPECT_EQ(far->GetPosition(), Vec2(115, 999));
  Step(1, 0.25f);
  EXPECT_EQ(near->GetPosition(), Vec2(300, 500));
  // At the centre it is held for moments, in which the others move it.
  Step(1, 0.05f);
  // Held at the centre, it gets the patrol's 60 x 0.05 = 3 added.
  EXPECT_EQ(near->GetPosition(), Vec2(303, 500));
}

TEST_F(BattleStage, PlacersKnowTheirPlace) {
  // Each case starts at (100, 100). Heights named inv count down from 960, so 60 is y 900, while
  // the target spot's height is taken as it is and is 0 when left out. The rates are parts of a
  // window of 640 by 960: 0.25 gives x 160 and 0.5 gives y 480. The parabola ends at its starting
  // height after 1 second, so with a gravity of -800 it rises at 400 and is 200 - 100 = 100 higher
  // halfway.
  const struct {
    const char* control;
    std::string data;
    Vec2 halfWay, end;
  } cases[] = {
      {"entrance_control",
       "<entrance_control_data><entrance_module duration='1' pos_x_move='100'/></entrance_control_data>",
       {150, 100},
       {200, 100}},
      {"place_control",
       "<place_control_data pos_x='300' pos_y_inv='60'><entrance_module duration='1'/></place_control_data>",
       {200, 500},
       {300, 900}},
      {"parabolic_place_control",
       "<parabolic_place_control_data pos_x='300' pos_y_inv='860' gravity_accel='-800' duration='1'/>",
       {200, 200},
       {300, 100}},
      {"horizontal_placer",
       "<horizontal_placer_control_data horizontal_rate='0.25'/>",
       {160, 100},
       {160, 100}},
      {"vertical_placer", "<vertical_placer_control_data vertical_rate='0.5'/>", {100, 480}, {100, 480}},
      {"target_spot_move_control",
       "<target_spot_move_control_data move_time='1' spot_pos_x='300' spot_pos_y='300'/>",
       {200, 200},
       {300, 300}},
      // A way without time is over at once.
      {"place_control", "<place_control_data pos_x='300' pos_y_inv='60'/>", {300, 900}, {300, 900}},
      {"parabolic_place_control",
       "<parabolic_place_control_data pos_x='300' pos_y_inv='60'/>",
       {300, 900},
       {300, 900}},
      {"target_spot_move_control", "<target_spot_move_control_data spot_pos_x='300'/>", {300, 0}, {300, 0}},
  };
  for (const auto& [control, data, halfWay, end] : cases) {
    BattleEntity* entity = Spawn(Entity(control, data), {100, 100});
    // Four steps of an eighth make exactly half a second, halfway for a duration of 1. The five
    // below bring it to 1.125, past the end, so an entity that overshoots or drifts on is noticed.
    Step(4, 0.125f);
    EXPECT_THAT(Distance(entity->GetPosition(), halfWay), FloatNear(0, 0.01f)) << data;
    Step(5, 0.125f);
    EXPECT_THAT(Distance(entity->GetPosition(), end), FloatNear(0, 0.01f)) << data;
  }
}

TEST_F(BattleStage, FollowersEndOnTheirTarget) {
  Define(
      "<entity_template id='bait' category='data' control_class='empty_control'/>"
      "<entity_template id='bang' category='decoration' control_class='empty_control'/>");
  BattleEntity* bait = SpawnEntity({.templateId = "bait", .position = Vec2{300, 100}});
  const std::string follower = "<follow_target_control_data target='bait' speed='1000' ";
  BattleEntity* fast = Spawn(Entity("follow_target_control", follower + "/>"), {100, 100});
  BattleEntity* ending = Spawn(
      Entity(
          "follow_target_control",
          follower + "approach_distance='150' approach_disappear='true' approach_spawn_template_id='bang'/>"),
      {100, 100});
  // Read while the entity is still there: it disappears in the next step.
  const int endingId = ending->GetTag();
  Step(1, 0.1f);
  EXPECT_EQ(fast->GetPosition(), Vec2(200, 100));
  EXPECT_EQ(fast->GetRotation(), 90);
  // One step of 100 leaves it 100 from the bait, within the approach distance of 150, so it is
  // gone and its follow-up stands where it was.
  EXPECT_EQ(GetPlayground()->GetEntity(endingId), nullptr);
  EXPECT_EQ(GetPlayground()->GetEntity("bang")->GetPosition(), Vec2(200, 100));
  // A step is now worth 150 but just 100 are left, so the follower has to stop on the bait and not
  // swing around it. There it has no direction to turn to and keeps its 90.
  Step(5, 0.15f);
  EXPECT_EQ(fast->GetPosition(), bait->GetPosition());
  EXPECT_EQ(fast->GetRotation(), 90);
}

TEST_F(BattleStage, TrackersKeepBelowTheirTarget) {
  Spawn("<entity_template category='monster' grade='1' control_class='empty_control'/>", {400, 800});
  // Nearer than the other monster, but at y 100 it is below the trackers at 200, so
  // except_under_target passes it over.
  Spawn("<entity_template category='monster' grade='1' control_class='empty_control'/>", {110, 100});
  const std::string tracker = "<horizontal_tracker_data speed='100' except_under_target='true' ";
  BattleEntity* plain = Spawn(Entity("horizontal_tracker", tracker + "/>", "", "player_attack"), {200, 200});
  BattleEntity* smooth =
      Spawn(Entity("horizontal_tracker", tracker + "smooth='true' smooth_speed='5' smooth_gradient='2'/>", "",
                   "player_attack"),
            {200, 200});
  Step(10, 0.1f);
  EXPECT_THAT(plain->GetPositionX(), FloatNear(300, 0.1f));
  // The smooth one goes the same way but lags behind the plain one's 100.
  EXPECT_GT(smooth->GetPositionX(), 250);
  EXPECT_LT(smooth->GetPositionX(), 290);
  Step(20, 0.1f);
  // The 200 to the target took 2 of the 3 seconds; then it stands still, and its height has not
  // changed.
  EXPECT_EQ(plain->GetPosition(), Vec2(400, 200));
}

// With 100 hit points, damage and percentage are the same number.
constexpr const char* kHealthy = "<attackee hp='100'/>";

TEST_F(BattleStage, HitsMakeTeleportersChangeTheirPlace) {
  Define(
      "<entity_template id='first' category='data' control_class='empty_control'/>"
      "<entity_template id='left' category='data' control_class='empty_control'/>"
      "<entity_template id='right' category='data' control_class='empty_control'/>");
  BattleEntity* monster =
      Spawn(Entity("teleport_move_control", R"(<teleport_move_control_data hp_percent_on_teleport_start="20"
        min_teleport_time="0.5" teleport_move_duration="0.2" first_idle_pattern_template_id="first" first_idle_pattern_interval="1"
        teleport_start_sequence_name="hide">
        <entrance_module duration="1" pos_y_move="-900" scale_control="true"/>
        <pattern_group><pattern pos_x="100" pos_y="700" template_id="left" interval="1"/><pattern pos_x="500" pos_y="700" template_id="right" interval="1"/></pattern_group>
      </teleport_move_control_data>)",
                   kHealthy),
            {300, 900});
  // 0.6 seconds is past min_teleport_time, yet inside the entrance of 1 second and before the
  // first idle pattern is due.
  Step(6, 0.1f);
  TakeEvents(monster);
  // Exactly 20 percent lost is not enough; the single point that follows goes beyond it.
  monster->BroadCastEvent(Damaged{20, false, -1});
  EXPECT_THAT(TakeEvents(monster), Not(Contains("sequence hide")));
  monster->BroadCastEvent(Damaged{1, false, -1});  // the entrance breaks off
  EXPECT_THAT(TakeEvents(monster), Contains("sequence hide"));
  EXPECT_FALSE(monster->CanBeAttacked());
  Step(1, 0.1f);
  // The entrance was still scaling it when it broke off, so the full size has to be restored.
  EXPECT_EQ(monster->GetScale(), 1);
  Step(2, 0.1f);
  const float x = monster->GetPositionX();
  EXPECT_TRUE(x == 100 || x == 500) << x;
  EXPECT_TRUE(monster->CanBeAttacked());
  // Past the interval of 1 second, so the pattern that belongs to the chosen place has been
  // spawned. The first idle pattern was cut short and must not appear.
  Step(11, 0.1f);
  EXPECT_NE(GetPlayground()->GetEntity(x == 100 ? "left" : "right"), nullptr);
  EXPECT_EQ(GetPlayground()->GetEntity("first"), nullptr);
  // The next place is always another one.
  monster->BroadCastEvent(Damaged{30, false, -1});
  Step(3, 0.1f);
  // The places are 100 and 500, so 600 - x is the other one.
  EXPECT_EQ(monster->GetPositionX(), 600 - x);
}

TEST_F(BattleStage, HitsThrowBackWhatComesDown) {
  BattleEntity* monster = Spawn(Entity("knock_back_control",
                                       "<knock_back_control_data speed='100' pos_y_limit_bottom='300' "
                                       "knock_back_distance='200' knock_back_duration_time='0.5'/>",
                                       kHealthy),
                                {300, 580});
  Step(10, 0.1f);
  EXPECT_THAT(monster->GetPositionY(), FloatNear(480, 0.1f));
  // A hit without damage does not throw it back; it falls on by 10.
  monster->BroadCastEvent(Damaged{0, false, -1});
  Step(1, 0.1f);
  EXPECT_THAT(monster->GetPositionY(), FloatNear(470, 0.1f));
  monster->BroadCastEvent(Damaged{1, false, -1});
  Step(5, 0.1f);
  EXPECT_GT(monster->GetPositionY(), 540);  // less than 200 up there
  EXPECT_LT(monster->GetPositionY(), 600);
  // Five seconds are more than the way down needs, so this shows that it stops at its lower limit.
  Step(50, 0.1f);
  EXPECT_EQ(monster->GetPositionY(), 300);
}

TEST_F(BattleStage, TimeEndsWhatIsLimited) {
  const int limited =
      Spawn(Entity("time_limited_control", "<time_limited_control_data time='0.35'/>"))->GetTag();
  Step(3, 0.1f);
  EXPECT_NE(GetPlayground()->GetEntity(limited), nullptr);
  Step(1, 0.1f);
  EXPECT_EQ(GetPlayground()->GetEntity(limited), nullptr);
}

TEST_F(BattleStage, ReplacedGroupsMakeRoom) {
  BattleEntity* maker = Spawn(Entity("empty_control", ""));
  BattleReplaceSpawnModule module(maker);
  module.Prepare(2, {3, 4, 5});
  // The module runs without real spawners, so the test itself makes what one would have made, with
  // the maker and spawner index by which the module can know it.
  const auto bear = [&](int spawner) {
    return Spawn(Entity("empty_control", ""), {.maker = maker, .spawnerIndex = spawner});
  };
  // The three spawners form two groups, 3 and 4 and then 5, which take turns.
  module.DoSpawn();
  EXPECT_THAT(TakeEvents(maker), ElementsAre("added", "spawner 3 on", "spawner 4 on"));
  module.DoSpawn();  // the first group is still awaited
  EXPECT_THAT(TakeEvents(maker), ElementsAre("spawner 5 on"));
  BattleEntity* oldest = bear(4);
  bear(5);
  // Both groups now have a living member. Updating alone removes nothing; the oldest goes when the
  // next spawn needs its place.
  module.Update(0.1f);
  EXPECT_TRUE(oldest->IsInBattle());
  module.DoSpawn();
  EXPECT_FALSE(oldest->IsInBattle());
  EXPECT_THAT(TakeEvents(maker), Contains("spawner 3 on"));
}

}  // namespace
