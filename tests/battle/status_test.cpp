/*
 * Checks the states that events bring upon a monster: fire, frost, shaking, and the gauge and
 * double that go with it. The tests send an event with BroadCastEvent, let frames pass with Step,
 * then look at health, position, scale or the events that TakeEvents hands over. A plain Step is a
 * sixtieth of a second, so 60 frames make one second. Taking events also empties the record, which
 * is why some tests drop the result just before the part they want to look at.
 */
#include <algorithm>

#include "game/battle/combat/attack.h"
#include "game/battle/combat/burn.h"
#include "game/battle/combat/companions.h"
#include "game/battle/combat/freeze.h"
#include "game/battle/entity/battle_entity.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class StatusTest : public BattleStage {
 protected:
  BattleEntity* SpawnMonster(const std::string& components) {
    // 10000 hp is far more than the fires here take, so a monster outlives them and its loss shows
    // their full damage.
    return Spawn("<entity_template category='monster' control_class='empty_control'><attackee hp='10000'/>" +
                 components + "</entity_template>");
  }
  // Must run before the first fire, since the flames are entities made from these templates. Five
  // levels exist, whatever the number of fires.
  void DefineFlames() {
    std::string templates;
    for (int level = 1; level <= 5; ++level) {
      templates +=
          "<entity_template category='decoration' control_class='empty_control' id='burn_debuf_display_" +
          std::to_string(level) + "'/>";
    }
    Define(templates);
  }
  std::vector<std::string> GetFlames() {
    std::vector<std::string> flames;
    for (const BattleEntity* entity : GetPlayground()->GetEntityList(BattleEntityData::kDecoration)) {
      // An entity can stay in the list for a while after it has left the battle, so those are
      // passed over.
      if (entity->IsInBattle()) flames.push_back(entity->GetData().template_id);
    }
    return flames;
  }
  // What the entity lost in so many frames.
  int Burn(BattleEntity* entity, int frames) {
    const int before = entity->GetAttackeeComp()->GetHp();
    Step(frames);
    return before - entity->GetAttackeeComp()->GetHp();
  }
};

TEST_F(StatusTest, AFireBurnsForWholeSeconds) {
  DefineFlames();
  BattleEntity* monster = SpawnMonster("<burn/>");
  // The leading :: is needed, because the fixture's method Burn hides the event type of the same
  // name.
  monster->BroadCastEvent(::Burn{100, 2.9f, 0, -1});
  EXPECT_TRUE(monster->GetBurnComp()->IsActive());
  TakeEvents(monster);
  // 2.9 s count as 2 whole seconds with 7 burns in each. 100 / 14 is cut to 7 per burn, and 14 * 7
  // makes 98.
  EXPECT_EQ(Burn(monster, 180), 98);
  EXPECT_EQ(std::ranges::count(TakeEvents(monster), "burnt 7"), 14);
  EXPECT_FALSE(monster->GetBurnComp()->IsActive());
  EXPECT_THAT(GetFlames(), IsEmpty());
  // Less than one whole second leaves no burn at all.
  monster->BroadCastEvent(::Burn{100, 0.9f, 0, -1});
  EXPECT_EQ(Burn(monster, 60), 0);
}

TEST_F(StatusTest, FiresStackUpToTheirLimit) {
  DefineFlames();
  // Damages of fires that all last 2 seconds, with the limit that each brings; what burns in all.
  struct Case {
    std::vector<std::pair<int, int>> fires;
    int damage;
  };
  // Within a row the fires bring the same limit, and limits 0 and 1 both leave one fire. The
  // damages are multiples of 14, so cutting to whole burns loses nothing. In the fourth row 280
  // replaces one 140: 420 + 140 + 280 = 840. In the last, 140 is too weak to enter: 420 + 280 +
  // 280 = 980.
  const Case cases[] = {
      {{{140, 0}, {280, 0}}, 280},  // the stronger one stays
      {{{280, 1}, {140, 1}}, 280},
      {{{140, 2}, {280, 2}}, 420},
      {{{420, 3}, {140, 3}, {140, 3}, {280, 3}}, 840},  // in place of a weaker one
      {{{420, 3}, {280, 3}, {280, 3}, {140, 3}}, 980},
  };
  for (const Case& c : cases) {
    BattleEntity* monster = SpawnMonster("<burn/>");
    for (const auto& [damage, limit] : c.fires) monster->BroadCastEvent(::Burn{damage, 2, limit, -1});
    EXPECT_EQ(Burn(monster, 180), c.damage);
  }
}

TEST_F(StatusTest, FlamesTellHowManyFires) {
  DefineFlames();
  BattleEntity* monster = SpawnMonster(
      "<burn/><collidee collision_type='circle'><circle_collision_data radius='9' "
      "offset_y='20'/></collidee>");
  for (int i = 1; i <= 7; ++i) {
    monster->BroadCastEvent(::Burn{140, 2, 10, -1});
    Step();
    // There is one flame entity at a time, and a new level replaces the old one. The sixth and
    // seventh fire fit under the limit of 10 but keep the flames of level 5.
    EXPECT_THAT(GetFlames(), ElementsAre("burn_debuf_display_" + std::to_string(std::min(i, 5))));
  }
  const BattleEntity* flames = GetPlayground()->GetEntity("burn_debuf_display_5");
  // The flames sit at the centre of the collision circle: 480 + 20.
  EXPECT_EQ(flames->GetPositionY(), 500);
  // What it makes burns on.
  const BattleEntity* child = Spawn(R"(<entity_template category="monster" control_class="empty_control">
      <burn inherit_from_maker="true"/></entity_template>)",
                                    {.maker = monster});
  EXPECT_TRUE(child->GetBurnComp()->IsActive());
  monster->BroadCastEvent(Remove{});
  Step(2);
  EXPECT_THAT(GetFlames(), ElementsAre("burn_debuf_display_5"));  // the child's
}

TEST_F(StatusTest, FrostSlowsAWholeLife) {
  BattleEntity* monster = Spawn(R"(<entity_template category="monster" control_class="moving_control">
      <moving_control_data x="60"/><freeze resistance_rate="0.5"/></entity_template>)",
                                {100, 480});
  // Rounds to hundredths, so that the small errors of adding up frames don't spoil the exact
  // comparisons.
  const auto move = [&](int frames) {
    const float before = monster->GetPositionX();
    Step(frames);
    return std::round((monster->GetPositionX() - before) * 100) / 100;
  };
  EXPECT_EQ(move(10), 10);
  monster->BroadCastEvent(Freeze{2, 0.4f});
  EXPECT_THAT(TakeEvents(monster), Contains("frozen 1"));
  // Resistance halves the cold: 0.4 becomes 0.2, and of 10 units 8 remain. Full cold below becomes
  // 0.5 and leaves 5.
  EXPECT_EQ(move(10), 8);
  monster->BroadCastEvent(Freeze{2, 1});
  monster->BroadCastEvent(Freeze{1, 0.2f});  // it stays as cold as it was, but shorter
  EXPECT_EQ(move(10), 5);
  // 35 frames after the last frost it is over, although 1 s would be 60 frames: the resistance
  // shortens the time as well.
  move(25);
  EXPECT_FALSE(monster->GetFreezeComp()->IsActive());
  EXPECT_EQ(move(10), 10);
  monster->BroadCastEvent(Freeze{2, 0});
  EXPECT_EQ(move(10), 10);  // not as cold as last time
}

TEST_F(StatusTest, AHitShakesOnlyTheLook) {
  BattleEntity* monster =
      SpawnMonster("<shake frequency='40' amplitude='9' duration='0.3' on_damaged='true'/>");
  Step();
  EXPECT_EQ(monster->GetPositionX(), 320);
  monster->BroadCastEvent(AttackHit{-1, 1});
  // A hit that the monster itself lands must not shake it; on_damaged answers to Damaged alone.
  Step();
  EXPECT_EQ(monster->GetPositionX(), 320);
  monster->BroadCastEvent(Damaged{1, false, -1});
  Step();
  EXPECT_NE(monster->GetPositionX(), 320);
  // The shaking is laid over the base position, so game logic that reads GetPosBase sees no
  // movement.
  EXPECT_EQ(monster->GetPosBase(), (engine::Vec2{320, 480}));
  // With the step before, 21 frames or 0.35 s have passed, more than the duration of 0.3 s.
  Step(20);
  EXPECT_EQ(monster->GetPositionX(), 320);
}

TEST_F(StatusTest, CompanionsShowHowItIs) {
  Define(R"(<entity_template id="gauge" category="decoration" control_class="hp_gauge"/>
            <entity_template id="double" category="monster_visual_slave" control_class="empty_control"/>)");
  BattleEntity* monster = SpawnMonster(
      "<hp_gauge hp_gauge_template_id='gauge'/><visual_slave visual_slave_template_id='double'/>");
  monster->SetScale(2);
  Step();
  // The references keep both entities alive, so the gauge can still be asked after it has left the
  // stage.
  const Ref<BattleEntity> gauge = monster->GetHPGuageComp()->GetHPGauge();
  const Ref<BattleEntity> slave = monster->GetVisualSlaveComp()->GetVisualSlave();
  ASSERT_TRUE(gauge && slave);
  EXPECT_EQ(gauge->GetScale(), 1);
  EXPECT_EQ(slave->GetScale(), 2);
  monster->BroadCastEvent(Damaged{2500, false, -1});
  // The double hears of the damage at once, while the gauge shows it with the next step: 7500 of
  // 10000 is 0.75.
  EXPECT_THAT(TakeEvents(slave.get()), ElementsAre("added", "damaged 2500"));
  TakeEvents(gauge.get());
  Step();
  EXPECT_THAT(TakeEvents(gauge.get()), ElementsAre("node x scale 10004 0.75"));
  monster->BroadCastEvent(SetVisualSlave{-1});
  EXPECT_EQ(monster->GetVisualSlaveComp()->GetVisualSlave(), nullptr);
  // More than the 7500 hp left, so the monster falls and takes its gauge along.
  monster->BroadCastEvent(Damaged{9999, false, -1});
  Step(2);
  EXPECT_FALSE(gauge->IsOnStage());
}

}  // namespace
