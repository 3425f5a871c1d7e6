/*
 * Tests controls that make or reward others and then leave: a bonus that watches a monster group,
 * a selector that picks candidates by condition, and a control that puts something at the nearest
 * enemy. The bonus learns by events which indices to watch and which entity fills each, and judges
 * by how these end: Destroyed is a kill, Remove an escape. What it pays goes into CommonVars,
 * where the tests read it.
 */
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::AnyOf;
using testing::ElementsAre;
using testing::IsEmpty;

class GroupKillBonusTest : public BattleStage {
 protected:
  GroupKillBonusTest() {
    WriteTable("phase", R"(<phase no="1"><best_group_kill_time_bonus>10</best_group_kill_time_bonus>
        <score_by_group_kill>500</score_by_group_kill></phase>)");
  }
  void SetUp() override {
    Begin();
    CommonVars::SetInt(CommonVars::kPhase, 1);
    // The bonus is paid as a share of this time: a time_bonus of 6 adds 6 / 100 = 0.06 to the
    // gauge.
    CommonVars::SetFloat(CommonVars::kPhaseSetPlayTime, 100);
    CommonVars::SetFloat(CommonVars::kPlayGauge, 0.5f);
    Define(R"(<entity_template id="time_bonus" category="decoration" control_class="empty_control"/>)");
  }
  BattleEntity* SpawnBonus(const std::string& data = "") {
    BattleEntity* bonus = Spawn(
        "<entity_template category='attack_controller' control_class='monster_group_kill_bonus'>"
        "<monster_group_kill_bonus_data time_bonus='6' " +
        data + "/></entity_template>");
    // Names 0 and 2 as the watched indices; a member 1 may live on without holding up the bonus.
    bonus->BroadCastEvent(GroupMembers{{0, 2}});
    return bonus;
  }
  // The bonus knows its members by tag, so it can be told of one only after that one exists.
  BattleEntity* SpawnMember(BattleEntity* bonus, int index) {
    BattleEntity* monster = Spawn(
        "<entity_template category='monster' control_class='empty_control'><attackee "
        "hp='1'/></entity_template>");
    bonus->BroadCastEvent(GroupMemberSpawned{index, monster->GetTag()});
    return monster;
  }
  static float GetGauge() { return CommonVars::GetFloat(CommonVars::kPlayGauge); }
  static int GetScore() { return CommonVars::GetInt(CommonVars::kGroupKillScore); }
  static void KillAll(std::initializer_list<BattleEntity*> monsters) {
    for (BattleEntity* monster : monsters) monster->BroadCastEvent(Destroyed{});
  }
};

TEST_F(GroupKillBonusTest, PaysOnceWhenAllWatchedOnesFell) {
  for (int i = 0; i < 3; ++i) {
    const EntityRef bonus = SpawnBonus();
    BattleEntity* first = SpawnMember(bonus.Get(), 0);
    SpawnMember(bonus.Get(), 1);  // nobody watches it
    KillAll({first});
    Step(2);
    EXPECT_TRUE(bonus);  // the last one has not come yet
    KillAll({SpawnMember(bonus.Get(), 2)});
    Step(2);
    EXPECT_FALSE(bonus);
  }
  // 0.5 + 3 * 0.06 = 0.68: the time is paid in each of the three rounds, the score of 500 once.
  EXPECT_NEAR(GetGauge(), 0.5f + 3 * 0.06f, 1e-4f);
  EXPECT_EQ(GetScore(), 500);  // the phase gives no more
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kGroupKills), 3);
}

TEST_F(GroupKillBonusTest, IsLostWithWhoGetsAway) {
  // Without the attribute an escape ends the bonus unpaid; with it the kill of the other still
  // pays 0.06. The empty case goes first, so the gauge is still at 0.5 when the second starts.
  for (const std::string data : {"", "no_disappear_termination='true'"}) {
    const EntityRef bonus = SpawnBonus(data);
    BattleEntity* first = SpawnMember(bonus.Get(), 0);
    BattleEntity* second = SpawnMember(bonus.Get(), 2);
    first->BroadCastEvent(Remove{});
    KillAll({second});
    Step(2);
    EXPECT_FALSE(bonus);
    EXPECT_NEAR(GetGauge(), data.empty() ? 0.5f : 0.56f, 1e-4f);
  }
  // Leaving the phase ends a bonus even when none of its members has come.
  const EntityRef late = SpawnBonus();
  late.Get()->BroadCastEvent(GroupOutOfPhase{});
  Step();
  EXPECT_FALSE(late);
}

TEST_F(GroupKillBonusTest, CanWatchChildren) {
  const EntityRef bonus = SpawnBonus("include_spawned='true' target_is_champion='true'");
  BattleEntity* first = SpawnMember(bonus.Get(), 0);
  BattleEntity* second = SpawnMember(bonus.Get(), 2);
  // It is made while its maker lives and is never announced to the bonus, which finds it through
  // its maker. So the kills of both watched ones leave the gauge at 0.5 until the child falls too.
  BattleEntity* child =
      Spawn("<entity_template category='monster' control_class='empty_control'/>", {.maker = first});
  KillAll({first, second});
  Step(2);
  EXPECT_EQ(GetGauge(), 0.5f);
  KillAll({child});
  Step(2);
  EXPECT_NEAR(GetGauge(), 0.56f, 1e-4f);
  EXPECT_EQ(GetScore(), 0);  // champions have their own
}

TEST_F(BattleStage, ASelectorMakesWhatFits) {
  Define(R"(<entity_template id="a" category="monster" control_class="empty_control"/>
      <entity_template id="b" src_id="a"/><entity_template id="c" src_id="a"/><entity_template id="d" src_id="a"/>)");
  // From x 100 pos_x_left fits and pos_x_right does not, and an unknown condition such as perhaps
  // makes nothing. Among the random ones a group is drawn, not a candidate: either both c of x or
  // the single d of y.
  const EntityRef selector =
      Spawn(R"(<entity_template category="attack_controller" control_class="entity_selector">
      <entity_selector_control_data><candidate_list>
        <candidate condition="always_true" template_id="a" pos_x="10" rot="5"/>
        <candidate condition="pos_x_left" template_id="b" use_entity_pos="false" pos_y="7"/>
        <candidate condition="pos_x_right" template_id="a"/>
        <candidate condition="random" random_group="x" template_id="c"/>
        <candidate condition="random" random_group="y" template_id="d"/>
        <candidate condition="random" random_group="x" template_id="c"/>
        <candidate condition="perhaps" template_id="a"/>
      </candidate_list></entity_selector_control_data></entity_template>)",
            engine::Vec2{100, 50});
  Step(3);
  EXPECT_FALSE(selector);
  std::vector<std::string> made;
  for (const BattleEntity* entity : GetPlayground()->GetEntityList(BattleEntityData::kMonster)) {
    made.push_back(entity->GetData().template_id);
  }
  EXPECT_THAT(made, AnyOf(ElementsAre("a", "b", "c", "c"), ElementsAre("a", "b", "d")));
  // The offset of a is added to the selector's place, 100 + 10, while use_entity_pos false makes
  // the offset of b a place on the stage.
  EXPECT_EQ(GetPlayground()->GetEntity("a")->GetPosition(), engine::Vec2(110, 50));
  EXPECT_EQ(GetPlayground()->GetEntity("a")->GetRotation(), 5);
  EXPECT_EQ(GetPlayground()->GetEntity("b")->GetPosition(), engine::Vec2(0, 7));
}

TEST_F(BattleStage, SomethingAppearsAtTheNearestEnemy) {
  Define(R"(<entity_template id="mark" category="decoration" control_class="empty_control"/>)");
  Spawn("<entity_template category='monster' grade='1' control_class='empty_control'/>",
        engine::Vec2{200, 700});
  // The check at the top of the second round shows that angle 0 made nothing, so the mark read
  // below comes from 180.
  for (const std::string angle : {"0", "180"}) {
    EXPECT_THAT(GetPlayground()->GetEntityList(BattleEntityData::kDecoration), IsEmpty());
    Spawn(
        "<entity_template category='player_attack' control_class='spawn_target_position_control'>"
        "<spawn_target_position_control_data template_id='mark' search_angle='" +
        angle + "'/></entity_template>");
    Step(2);
  }
  EXPECT_EQ(GetPlayground()->GetEntity("mark")->GetPosition(), engine::Vec2(200, 700));
  EXPECT_THAT(GetPlayground()->GetEntityList(BattleEntityData::kPlayerAttack), IsEmpty());
}

}  // namespace
