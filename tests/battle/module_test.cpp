/*
 * Checks the modules that scale shots, move them about their makers and switch a monster's
 * spawners by its health. Most are named in a template and run with the battle's frames, where
 * sixty steps make one second; the circular floating and health modules are built by hand,
 * prepared from a small XML text and updated directly. Scales are also read before the first Step,
 * since they have to hold from birth.
 */
#include "game/battle/content/movement/module.h"

#include "game/battle/content/movement/pattern_change_by_hp_rate_module.h"
#include "game/battle/content/movement/place_modules.h"
#include "game/battle/entity/collision_shape.h"
#include "tests/battle/battle_stage.h"

namespace {

using engine::Vec2;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

// A shot that stands still, with these modules.
std::string Shot(const std::string& modules, const std::string& numbers = "") {
  return "<entity_template category='player_attack' control_class='projectile'><projectile_control_data " +
         numbers + ">" + modules + "</projectile_control_data></entity_template>";
}

TEST_F(BattleStage, ShotsGrowShrinkAndPulse) {
  // The start type gives the direction, not the size: "larger" starts at the minimum of 1 and
  // reaches 2 after half a period, while "smaller" starts at 2.
  BattleEntity* pulsing = Spawn(
      Shot("<wave_scale_module start_scale_type='larger' min_scale='1' max_scale='2' wave_period='2'/>"));
  // A scale_toward of 1 changes x alone, so y stays at 1; scale_collision makes the collision
  // shape follow.
  BattleEntity* wide =
      Spawn(Shot("<wave_scale_module scale_toward='1' start_scale_type='smaller' min_scale='1' max_scale='2' "
                 "wave_period='2' scale_collision='true'/>"));
  BattleEntity* growing = Spawn(Shot(
      "<appear_scale_module start_scale='0' end_scale='1' scale_start_time='0.5' scale_end_time='1.5'/>"));
  EXPECT_EQ(pulsing->GetScale(), 1);
  EXPECT_EQ(wide->GetScaleX(), 2);
  EXPECT_EQ(growing->GetScale(), 0);
  Step(60);
  EXPECT_THAT(pulsing->GetScale(), FloatNear(2, 0.05f));
  EXPECT_THAT(wide->GetScaleX(), FloatNear(1, 0.05f));
  EXPECT_EQ(wide->GetScaleX(), wide->GetCollisionScaleX());
  EXPECT_EQ(wide->GetScaleY(), 1);
  // After 1 s the growth from 0.5 s to 1.5 s is half done.
  EXPECT_THAT(growing->GetScale(), FloatNear(0.5f, 0.05f));
  Step(60);
  EXPECT_THAT(pulsing->GetScale(), FloatNear(1, 0.05f));
  EXPECT_EQ(growing->GetScale(), 1);
}

// Many are met in the frame of their birth, before their first update.
TEST_F(BattleStage, WhoAppearsSmallHitsAndIsHitSmall) {
  const std::string circle = " collision_type='circle'><circle_collision_data radius='50'/></";
  for (const std::string control : {"projectile", "phoenix", "cloud"}) {
    const std::string data = control + "_control_data";
    const BattleEntity* entity =
        Spawn("<entity_template category='monster' control_class='" +
              (control == "cloud" ? "cloud_control" : control) + "'><" + data +
              "><appear_scale_module start_scale='0.2' end_scale='1' scale_end_time='1'/></" + data +
              "><collider" + circle + "collider><collidee" + circle + "collidee></entity_template>");
    // The radius of 50 at the start scale of 0.2 gives a reach of 10, without a Step in between.
    EXPECT_FLOAT_EQ(entity->GetColliderComp()->GetCollisionShape()->GetReach(), 10) << control;
    EXPECT_FLOAT_EQ(entity->GetCollideeComp()->GetCollisionShape()->GetReach(), 10) << control;
  }
}

TEST_F(BattleStage, ShotsFollowAndCircleTheirMakers) {
  BattleEntity* maker = Spawn(
      "<entity_template category='player' control_class='moving_control'><moving_control_data "
      "x='60'/></entity_template>",
      {100, 100});
  const auto spawn = [&](const std::string& shot) {
    return Spawn(shot, {.maker = maker, .position = Vec2{100, 150}});
  };
  BattleEntity* attached = spawn(Shot("<follow_module attach_to_maker='true'/>"));
  BattleEntity* lazy = spawn(Shot("<follow_module/>"));
  BattleEntity* revolving = spawn(Shot("<revolve_module turn_speed='180'/>"));
  Step(60);
  // The maker has moved 60 to the right. The attached shot kept its distance exactly, while the
  // lazy one trails about 10 behind.
  EXPECT_THAT(Distance(attached->GetPosition(), {160, 150}), FloatNear(0, 0.1f));
  EXPECT_THAT(Distance(lazy->GetPosition(), {150, 150}), FloatNear(0, 3));
  // It began on the far side, and has turned by half.
  EXPECT_THAT(Distance(revolving->GetPosition(), {100, 150}), FloatNear(0, 0.1f));

  // The first module circles the maker of its entity, now at (160, 100). The second one's entity
  // has no maker, so it stays at its own position.
  BattleCircularFloatingModule around(attached), nowhere(maker);
  pugi::xml_document data;
  data.load_string("<m distance_from_maker='50' rot='90' rotate_speed='90'/>");
  around.Prepare(TemplateReader(data.first_child()));
  nowhere.Prepare(TemplateReader(data.first_child()));
  // A rot of 90 points right and the angle runs clockwise: 50 to the right at first, and after a
  // second at 90 degrees straight below.
  EXPECT_THAT(Distance(around.GetPos(), {210, 100}), FloatNear(0, 0.1f));
  around.Update(1);
  nowhere.Update(1);
  EXPECT_THAT(Distance(around.GetPos(), {160, 50}), FloatNear(0, 0.1f));
  EXPECT_EQ(nowhere.GetPos(), maker->GetPosition());
}

TEST_F(BattleStage, AttacksChangeWithTheHealth) {
  BattleEntity* monster = Spawn(
      "<entity_template category='monster' control_class='empty_control'><attackee "
      "hp='100'/></entity_template>");
  pugi::xml_document data;
  data.load_string(
      R"(<m><pattern hp_rate="30" respawn_duration="1"><spawn index="2" use_random_respawn="false"/></pattern>
      <pattern hp_rate="70" respawn_duration="1"><spawn index="0" use_random_respawn="false" respawn_time="0.5"/><spawn index="1"/></pattern></m>)");
  BattlePatternChangeByHpRateModule module(monster);
  module.Prepare(TemplateReader(data.first_child()));
  // Clears the events of the spawning, so that the lists below hold only what the module causes;
  // hurt does the same with the events of the damage.
  TakeEvents(monster);
  const auto update = [&](float seconds) { return module.Update(seconds), TakeEvents(monster); };
  const auto hurt = [&](int damage) {
    monster->BroadCastEvent(Damaged{damage, false, -1}), TakeEvents(monster);
  };
  // The highest hp_rate that the health still reaches decides: 100 picks the pattern of 70, 60
  // that of 30, and 20 reaches neither, so nothing is switched on.
  EXPECT_THAT(update(1), ElementsAre("spawner 0 on", "spawner 1 on"));
  EXPECT_THAT(update(0.999f), ElementsAre("spawner 0 on", "spawner 1 on"));
  hurt(40);
  // A new pattern starts at once instead of waiting for the old round to end; its next turn comes
  // only after its respawn_duration, so the following update is empty.
  EXPECT_THAT(update(0.1f), ElementsAre("spawner 2 on"));
  EXPECT_THAT(update(0.1f), IsEmpty());
  hurt(40);
  EXPECT_THAT(update(1), IsEmpty());
}

}  // namespace
