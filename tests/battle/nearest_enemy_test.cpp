/*
 * Checks the search for the nearest enemy, the conditions that leave enemies out of it, and the
 * geometry of angles and window edges. The fixture spawns a player's shot at (320, 100), and its
 * tests place monsters around it and compare what the search returns under different parameters.
 * Conditions passed as skip, like the exceptors, return true for an enemy that is to be left out.
 * The angle test needs no battle; the window test uses the plain stage.
 */
#include "game/battle/entity/nearest_enemy.h"

#include "game/app/common_vars.h"
#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/util_battle.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::ElementsAre;
using Util::FindNearestEnemyParam;

struct NearestEnemy : BattleStage {
  // Templates are defined before the shot is put into the battle, since it is spawned by its id.
  NearestEnemy() {
    Define(R"(<entity_template id="shot" category="player_attack" control_class="empty_control"/>
        <entity_template id="bee" category="monster" grade="1" species="bees" control_class="empty_control"/>
        <entity_template id="boss" category="monster" grade="3" control_class="empty_control"/>
        <entity_template id="cloud" category="decoration" control_class="empty_control"/>)");
    shot = Put("shot", {320, 100});
  }
  BattleEntity* Put(const char* id, engine::Vec2 position) {
    return SpawnEntity({.templateId = id, .position = position});
  }
  BattleEntity* Find(const FindNearestEnemyParam& param = {}) { return Util::FindNearestEnemy(shot, param); }

  BattleEntity* shot;
};

TEST_F(NearestEnemy, ComparesGradeBeforeDistance) {
  EXPECT_EQ(Find(), nullptr);
  BattleEntity* far = Put("bee", {320, 900});
  BattleEntity* near = Put("bee", {320, 300});
  EXPECT_EQ(Find(), near);
  // Three grades, not distance, settle this: the boss is 700 away and the bee 200, but grade 3
  // goes before grade 1.
  BattleEntity* boss = Put("boss", {320, 800});
  EXPECT_EQ(Find(), boss);
  EXPECT_EQ(Find({.gradeCeiling = 2}), near);
  EXPECT_EQ(Find({.orderByGrade = false}), near);
  EXPECT_EQ(Find({.minGrade = 2}), boss);
  EXPECT_EQ(Find({.maxDistance = 300}), near);
  // The bee is 200 and the boss 700 away, so just the one at 800 is far enough.
  EXPECT_EQ(Find({.minDistance = 750}), far);
  // Measured from (320, 890) the far bee is 10 away. The boss must be excluded by tag, or its
  // grade would still win.
  EXPECT_EQ(Find({.hasFixedOrigin = true, .origin = {320, 890}, .excludedTags = {boss->GetTag()}}), far);
  EXPECT_EQ(Find({.excludedTemplateIds = {"boss"}, .excludedSpecies = {"bees"}}), nullptr);
  EXPECT_EQ(Find({.skip = [&](BattleEntity* enemy) { return enemy != far; }}), far);
  boss->BroadCastEvent(Destroyed{});
  // The boss is passed over as soon as it is destroyed, without a step in between.
  EXPECT_EQ(Find(), near);

  // Monsters look for the player, decorations for nobody.
  EXPECT_EQ(Util::FindNearestEnemy(near, {}), nullptr);
  BattleEntity* ship =
      Spawn(R"(<entity_template category="player" grade="1" control_class="empty_control"/>)");
  EXPECT_EQ(Util::FindNearestEnemy(near, {}), ship);
  EXPECT_EQ(Util::FindNearestEnemy(Put("cloud", {}), {}), nullptr);
}

TEST_F(NearestEnemy, LooksInTheMiddleAndWithinAnAngle) {
  BattleEntity* left = Put("bee", {20, 200});
  BattleEntity* above = Put("bee", {320, 500});
  Put("bee", {-1, 100});
  Step();  // only now it is known to be outside
  EXPECT_EQ(Find(), left);
  // Nine tenths of the width run from x 32 to 608, so the bee at 20 drops out although it is
  // nearer, 316 against 400.
  EXPECT_EQ(Find({.windowFraction = 0.9f}), above);
  EXPECT_EQ(Find({.maxAngle = 45}), above);
  // Seen from the shot, the left bee lies at about -72 degrees, 2 away from the reference, while
  // the one above is 70 away.
  EXPECT_EQ(Find({.maxAngle = 45, .referenceAngle = -70}), left);
  EXPECT_EQ(Find({.maxAngle = 10, .referenceAngle = 180}), nullptr);
}

TEST_F(NearestEnemy, SkipsWhatAShotWouldMiss) {
  BattleEntity* bee = Spawn(R"(<entity_template category="monster" grade="1" control_class="empty_control">
      <collidee collision_type="circle"><circle_collision_data radius="10"/></collidee></entity_template>)",
                            {300, 400});
  // An enemy exactly at the given height counts as under it.
  EXPECT_TRUE(Util::UnderPosExceptor(400)(bee));
  EXPECT_FALSE(Util::UnderPosExceptor(399)(bee));

  // The bee is exactly 300 away, and the limit itself still passes.
  EXPECT_FALSE(Util::UnderDistanceExceptor({300, 100}, 100, 300, false)(bee));
  EXPECT_TRUE(Util::UnderDistanceExceptor({300, 100}, 100, 299, false)(bee));
  Spawn(R"(<entity_template category="player" control_class="empty_control"/>)", {300, 500});
  // With the last argument true the player counts too: he is at y 500, above the bee at 400, so it
  // is left out.
  EXPECT_TRUE(Util::UnderDistanceExceptor({300, 100}, 100, 300, true)(bee));
  BattleEntity* runner = Spawn(R"(<entity_template category="monster" control_class="moving_control">
      <moving_control_data x="-200"/></entity_template>)",
                               {300, 400});
  Step(2);  // a shot would meet it beyond the left edge
  // The second argument acts as the shot's speed. At 1000 the way of 300 takes 0.3 seconds and the
  // runner gets to about x 240; at 100 it takes 3, and he would be some 300 beyond the edge.
  EXPECT_FALSE(Util::UnderDistanceExceptor({300, 100}, 1000, 900, false)(runner));
  EXPECT_TRUE(Util::UnderDistanceExceptor({300, 100}, 100, 900, false)(runner));

  BoxCollisionShape probe({20, 20});
  // The probe reaches 10 to each side and so does the bee, so they meet while their x differ by
  // less than 20: 15 does, 25 does not. The last case has the right x but is at the bee's own
  // height, which counts as under.
  EXPECT_FALSE(Util::UnderPosAndNotCollideExceptor({315, 100}, &probe)(bee));
  EXPECT_TRUE(Util::UnderPosAndNotCollideExceptor({325, 100}, &probe)(bee));
  EXPECT_TRUE(Util::UnderPosAndNotCollideExceptor({300, 400}, &probe)(bee));
}

TEST_F(NearestEnemy, GathersWhomToLeaveOut) {
  BattleEntity* maker = Put("bee", {});
  BattleEntity* made = SpawnEntity({.templateId = "shot", .master = shot, .maker = maker});
  pugi::xml_document document;
  document.load_string(
      R"(<a><entity type="maker"/><entity type="master"/><entity type="maker_last_attack_entity"/>
      <entity type="species" species="bees"/><entity type="species"/>
      <entity type="template_id" template_id="boss"/></a>)");
  const TemplateReader element(document.document_element());
  std::set<int> tags;
  std::set<std::string> species, templateIds;
  Util::GatherEntityTag(element, tags, made);
  // The shot has neither maker nor master, so this adds nothing.
  Util::GatherEntityTag(element, tags, shot);
  Util::GatherSpecies(element, species);
  Util::GatherTemplateId(element, templateIds);
  // The bee has attacked nobody, so the third entry gives no tag. A set is sorted, and the shot
  // comes first because it was spawned first.
  EXPECT_THAT(tags, ElementsAre(shot->GetTag(), maker->GetTag()));
  EXPECT_THAT(species, ElementsAre("bees"));
  EXPECT_THAT(templateIds, ElementsAre("boss"));
}

TEST(BattleGeometry, Angles) {
  // Results lie above -180 and up to 180, so -180 itself becomes 180. For example 1000 less three
  // turns of 360 is -80.
  for (const auto& [angle, normal] : std::initializer_list<std::pair<float, float>>{
           {190, -170}, {-200, 160}, {180, 180}, {-180, 180}, {720, 0}, {-900, 180}, {1000, -80}}) {
    EXPECT_FLOAT_EQ(Util::NormalizeAngle(angle), normal) << angle;
  }
  // The short way goes across the seam at 180: 10 up to it and 10 beyond, positive when turning
  // clockwise.
  EXPECT_EQ(Util::GetInnerRotationAngle(170, -170), 20);
  EXPECT_EQ(Util::GetInnerRotationAngle(-170, 170), -20);
  EXPECT_EQ(Util::GetInnerRotationAngle(90, 450), 0);
  EXPECT_EQ(AngleTo({0, 0}, {5, 0}, 7), 90);
  // Two equal points have no direction, so the third argument is returned.
  EXPECT_EQ(AngleTo({5, 5}, {5, 5}, 7), 7);
  EXPECT_NEAR(AngleToDirection(90).x, 1, 1e-6f);
  EXPECT_NEAR(Turned({10, 0}, 90).y, -10, 1e-5f);
}

TEST_F(BattleStage, KnowsWhatIsInTheWindow) {
  Begin();
  // The rectangle is given by its centre: at x -10 with width 20 its right side touches the edge
  // at 0 and still counts as inside.
  EXPECT_FALSE(Util::OutOfWindow(engine::Rect{-10, 480, 20, 20}));
  EXPECT_TRUE(Util::OutOfWindow(engine::Rect{-10.1f, 480, 20, 20}));
  EXPECT_TRUE(Util::AboveWindow(engine::Rect{0, 980, 20, 20}));
  // Just outside the window: 960 plus half of the size of 20.
  EXPECT_EQ(Util::GetTopEntryPosY(20), 970);
  EXPECT_EQ(Util::GetRightEntryPosX(20), 650);
  // The wish for -500 is held back to half the width of 100, so that the whole thing stays on the
  // screen.
  EXPECT_EQ(Util::GetRandomPosXInScreen(100, -500, 10), 50);
  for (int i = 0; i < 50; ++i) EXPECT_LT(std::abs(Util::GetRandomPosXInScreen(100, 300, 10) - 300), 10.1f);

  BattleEntity* shot = Spawn(R"(<entity_template category="player_attack" control_class="empty_control"/>)",
                             {.skillType = BattleSkillType::kFriendWaterCard});
  CommonVars::SetFloat(CommonVars::kFriendCardDamageRate, 1.25f);
  EXPECT_EQ(Util::GetSkillFixedDamageMultiplier(shot), 1.25f);
  shot->SetProperty("skill_fixed_damage_multiplier", 2.f);
  // The entity's own property replaces the common rate; multiplied, they would give 2.5.
  EXPECT_EQ(Util::GetSkillFixedDamageMultiplier(shot), 2);
}

}  // namespace
