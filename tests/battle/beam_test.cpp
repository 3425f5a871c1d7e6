/*
 * Tests attacks that reach across the playground: lasers, warning lines, spinning pairs, chains of
 * lightning and lightning called down on a spot. The fixture defines the templates that these
 * controls spawn by name and places a ship at (320, 100). Each test spawns one controller,
 * advances by chosen times and then reads places, scales, rotations and the diary's events.
 * Entities that may vanish on the way are held by EntityRef, which turns false when they are gone.
 */
#include "tests/battle/battle_stage.h"

namespace {

using engine::Vec2;
using testing::Contains;

using testing::ElementsAre;

using testing::Not;
using testing::SizeIs;

// A ship, and monsters as targets.
class BeamStage : public BattleStage {
 protected:
  BeamStage() {
    // The bolt's box is 100 high and shifted up by 50, so it begins at the entity's place and
    // stretches away from it. The long bolt inherits all this through src_id.
    Define(R"(<entity_template id="spark" category="decoration" control_class="empty_control"/>
      <entity_template id="flash" category="decoration" control_class="empty_control"/>
      <entity_template id="nova" category="player_attack" control_class="empty_control">
        <collider collision_type="box"><box_collision_data width="400" height="100"/></collider></entity_template>
      <entity_template id="bolt" category="player_attack" control_class="lightning">
        <attacker damage="1"/>
        <collider collision_type="box"><box_collision_data width="10" height="100" offset_y="50"/></collider>
        <lightning_control_data charge_time="0.1" active_time="0.2" target_deco_template_id="spark"/></entity_template>
      <entity_template id="long_bolt" src_id="bolt"/>)");
    ship = Spawn("<entity_template category='player' control_class='empty_control'/>", {320, 100});
  }

  BattleEntity* SpawnMonster(Vec2 place, int grade = 1) {
    // With 9 hit points a monster outlives a bolt's damage of 1, so it is still there to be asked
    // for its events.
    return Spawn("<entity_template category='monster' control_class='empty_control' grade='" +
                     std::to_string(grade) +
                     "'><attackee hp='9'/><collidee collision_type='circle'>"
                     "<circle_collision_data radius='20'/></collidee></entity_template>",
                 place);
  }

  BattleEntity* ship;
};

TEST_F(BeamStage, LasersWarnFlashAndFadeAtTheirMakersSide) {
  const EntityRef laser = Spawn(R"(<entity_template category="monster_attack" control_class="laser">
      <laser_control_data charge_time="0.5" active_time="1" attach_to_maker="true" use_pos_variation="false"/>
    </entity_template>)",
                                {.maker = ship, .position = Vec2{0, 0}});
  // The attacker is switched off at birth, so the warning itself cannot hurt.
  EXPECT_THAT(TakeEvents(laser.Get()), Contains("attacker active false"));
  Step(1, 0.25f);
  EXPECT_FLOAT_EQ(laser.Get()->GetScaleX(), 0.25f);
  // The laser was born at (0, 0) but is attached: x comes from the ship, and y is the middle of
  // the 960 high playground.
  EXPECT_EQ(laser.Get()->GetPosition(), (Vec2{320, 480}));
  EXPECT_THAT(TakeEvents(laser.Get()), ElementsAre());
  Step(1, 0.5f);
  EXPECT_FLOAT_EQ(laser.Get()->GetScaleX(), 0.75f);
  Step(1, 0.25f);
  EXPECT_THAT(TakeEvents(laser.Get()), ElementsAre("attacker active true"));
  ship->BroadCastEvent(Destroyed{});
  // The laser is not told anything itself. It notices within one frame that its maker is gone.
  Step();
  EXPECT_FALSE(laser);
}

TEST_F(BeamStage, WarningLinesLieBetweenTwoPoints) {
  const BattleEntity* line =
      Spawn(R"(<entity_template category="decoration" control_class="laser_notify_by_pos">
      <laser_notify_by_pos_control_data charge_time="1" target_x="500" target_y="300"/></entity_template>)",
            {300, 300});
  // The line is placed at the middle between its birth place and its target: x is (300 + 500) / 2.
  // Rotation 0 is upright, so a line to the right has 90.
  EXPECT_EQ(line->GetPosition(), (Vec2{400, 300}));
  EXPECT_FLOAT_EQ(line->GetRotation(), 90);
}

TEST_F(BeamStage, SpinningLasersCrossAndLeaveWithTheirMaker) {
  Define(R"(<entity_template id="beam" category="monster_attack" control_class="empty_control"/>)");
  BattleEntity* spin =
      Spawn(R"(<entity_template category="attack_controller" control_class="spin_laser_control">
      <spin_laser_control_data lower_laser_template_id="beam" upper_laser_template_id="beam" laser_cycle="4" laser_amplitude="100"/>
    </entity_template>)");
  // A frame of no length creates the beams and places them before any of the cycle has passed.
  Step(1, 0);
  const std::vector<BattleEntity*> beams = FindAll("beam");
  ASSERT_THAT(beams, SizeIs(2));
  // The beams start at opposite ends of the swing, 100 to either side of the controller's 320.
  EXPECT_FLOAT_EQ(beams[0]->GetPositionX(), 220);
  EXPECT_FLOAT_EQ(beams[1]->GetPositionX(), 420);
  Step(1, 1);
  // One second is a quarter of the four-second cycle, where the beams cross in the middle.
  EXPECT_FLOAT_EQ(beams[0]->GetPositionX(), 320);
  Step(1, 0.9f);
  // At 1.9 of 4 seconds the beam is just short of the far end: 320 - 100 * cos(171 degrees) is
  // about 419.
  EXPECT_GT(beams[0]->GetPositionX(), 415);
  spin->BroadCastEvent(Remove{});
  Step(2);
  EXPECT_THAT(FindAll("beam"), SizeIs(0));
}

constexpr const char* kChain = R"(<entity_template category="player_attack" control_class="chain_lightning">
    <chain_lightning_control_data lightning_cascading_count="3" min_distance="30">
      <lightning_template_id lightning_height="100">bolt</lightning_template_id>
      <lightning_template_id lightning_height="300">long_bolt</lightning_template_id>
    </chain_lightning_control_data></entity_template>)";

TEST_F(BeamStage, ChainsStrikeEnemyAfterEnemyAtOnce) {
  SpawnMonster({320, 250});
  BattleEntity* second = SpawnMonster({320, 560});
  SpawnMonster({420, 560});
  const EntityRef chain = Spawn(kChain, {.maker = ship, .position = Vec2{320, 100}});
  // All three strikes happen in this frame. The chain has nothing left to do and goes, while its
  // bolts live on.
  Step();
  EXPECT_FALSE(chain);
  EXPECT_THAT(FindAll("spark"), SizeIs(3));
  // The ways are 150, 310 and 100 long. The first and last take the bolt, the middle one takes the
  // long bolt.
  ASSERT_THAT(FindAll("bolt"), SizeIs(2));
  ASSERT_THAT(FindAll("long_bolt"), SizeIs(1));
  const BattleEntity* bolt = FindAll("long_bolt").front();
  EXPECT_EQ(bolt->GetPosition(), (Vec2{320, 250}));
  // The bolt is stretched to the distance between the two monsters: 310 over the collider's height
  // of 100, not over the lightning_height of 300.
  EXPECT_FLOAT_EQ(bolt->GetCollisionScaleY(), 3.1f);
  EXPECT_FLOAT_EQ(FindAll("bolt").back()->GetRotation(), 90);
  // It only hurts when it is charged.
  TakeEvents(second);
  // Charging takes 0.1 seconds, six frames. Three are still within it, and the six after them
  // reach into the active time.
  Step(3);
  EXPECT_THAT(TakeEvents(second), Not(Contains("damaged 1")));
  Step(6);
  EXPECT_THAT(TakeEvents(second), Contains("damaged 1"));
  // That makes 19 frames or about 0.32 seconds, past the 0.1 of charging and 0.2 of activity.
  Step(10);
  EXPECT_THAT(FindAll("bolt"), SizeIs(0));
}

TEST_F(BeamStage, ChainsWithoutEnemiesEndUnseen) {
  const EntityRef chain = Spawn(kChain);
  Step(4);
  EXPECT_FALSE(chain);
  EXPECT_THAT(FindAll("bolt"), SizeIs(0));
}

TEST_F(BeamStage, LightningComesWhereItsNovaHitsTheMost) {
  constexpr const char* kCall =
      R"(<entity_template category="player_attack" control_class="call_lightning_skill">
      <call_lightning_control_data default_pos_y="333"><call_lightning_template id="spark"/><nova_template id="nova"/>
        <flash_template id="flash"/></call_lightning_control_data></entity_template>)";
  // Flashes and novas of earlier calls stay in the playground, so the last one found is that of
  // this call.
  const auto strike = [&] {
    Spawn(kCall);
    Step();
    const Vec2 place = FindAll("flash").back()->GetPosition();
    EXPECT_EQ(FindAll("nova").back()->GetPosition(), place);
    EXPECT_EQ(place.x, 320);
    return place.y;
  };
  EXPECT_EQ(strike(), 433);
  SpawnMonster({300, 600});
  // At 570 the nova, 100 high, reaches up to 620, which is the upper edge of the monster at 600
  // with its radius of 20.
  EXPECT_NEAR(strike(), 570, 1);
  SpawnMonster({350, 655});
  // To touch the second monster as well, the nova has to be at 655 - 20 - 50 = 585 or higher.
  EXPECT_GT(strike(), 580);
  SpawnMonster({350, 535}, 4);  // a champion is worth more than all of them
  // The champion is touched up to 535 + 20 + 50 = 605, so the place must come down to that.
  EXPECT_LT(strike(), 606);
}

}  // namespace
