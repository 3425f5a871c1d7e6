/*
 * Checks how the level designer turns the groups of a wave resource into monsters and when a phase
 * ends. BeginWaves writes tables and resource, fills the shared CommonVars and prepares the
 * designer; Wait then drives designer and playground together, and the tests look at who is on the
 * playground or at the phase number. The play time is 100 s, so one point of progress in a group
 * is one second.
 */
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/spawn/level_designer.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAre;

class WavesTest : public BattleStage {
 protected:
  // The waves of a battle of 100 s with a budget of 10, in a phase that nobody grades.
  void BeginWaves(const std::string& groups) {
    // Each category has its own budget, so normal groups and spectors don't take from one another.
    WriteConstants(R"(<monster_spawn_group_config_list>
          <monster_spawn_group_config category="normal" quantity_base="10"/>
          <monster_spawn_group_config category="spector" quantity_base="10"/>
        </monster_spawn_group_config_list>
        <phase_elevating_monster_list>
          <phase_elevating_monster entity_template_id="champion" time_bonus="5"/>
        </phase_elevating_monster_list>)");
    WriteTable("phase_set",
               "<phase_set no='1'><monster_spawn_groups>waves</monster_spawn_groups></phase_set>");
    // The file name matches the monster_spawn_groups entry of the phase set above, and the
    // resource has to be there before Prepare.
    WriteResource("GameRes/waves.xml", "<root>" + groups + "</root>");
    Begin();
    BattleContext::SetBattleInitData({.phase_set_no = 1});
    std::string templates =
        "<entity_template id='bonus' category='attack_controller' control_class='monster_group_kill_bonus'>"
        "<monster_group_kill_bonus_data time_bonus='8' target_is_champion='true'/></entity_template>";
    // The champion gets grade 4 and the others grade 1. Each species equals its id, so the species
    // conditions can name them.
    for (const std::string id : {"a", "b", "champion"}) {
      templates += "<entity_template id='" + id + "' species='" + id +
                   "' category='monster' control_class='empty_control' grade='" +
                   (id == "champion" ? "4" : "1") + "'/>";
    }
    Define(templates);
    CommonVars::SetInt(CommonVars::kPhase, 0);
    CommonVars::SetFloat(CommonVars::kPlayGauge, 1);
    CommonVars::SetFloat(CommonVars::kPhaseSetPlayTime, 100);
    CommonVars::SetBool(CommonVars::kMonsterGeneratorOn, true);
    designer_.Prepare();
    // Lets the designer hear what happens to entities; the ends of phases after a fall depend on
    // it.
    BattleCoordinator::Get()->RegisterEntityEventHandler(&designer_);
  }

  // Seconds in tenths. The playground moves along.
  void Wait(float seconds) {
    // Rounding keeps 0.9 s at nine steps, though 0.9f lies slightly below 0.9.
    for (int i = 0; i < std::lround(seconds * 10); ++i) {
      designer_.Update(0.1f);
      GetPlayground()->Update(0.1f);
    }
  }

  std::vector<std::string> GetMonsters() {
    std::vector<std::string> ids;
    for (const BattleEntity* monster : GetPlayground()->GetEntityList(BattleEntityData::kMonster)) {
      ids.push_back(monster->GetData().template_id);
    }
    return ids;
  }
  // The tests use the result without a check, so the waits before it must be long enough for the
  // monster to have come.
  BattleEntity* Find(const std::string& id) { return GetPlayground()->GetEntity(id); }
  int GetPhase() { return CommonVars::GetInt(CommonVars::kPhase); }

  BattleLevelDesigner designer_;
};

// The phase is fixed at 0, the one BeginWaves starts in. What goes into rest lands beside the
// monster list, as conditions and bonuses need it.
std::string Group(const std::string& attributes, const std::string& monsters, const std::string& rest = "") {
  return "<monster_spawn_group phase='0' " + attributes + "><monster_list>" + monsters + "</monster_list>" +
         rest + "</monster_spawn_group>";
}

TEST_F(WavesTest, AGroupComesInItsWindowAndItsTime) {
  // The group starts at about 1 s. The spawn_time of b counts from that start, not from the
  // beginning of the phase, so b is due at about 2.5 s.
  BeginWaves(
      Group("category='normal' progress_min='1' progress_max='6' progress_occupation='4' "
            "progress_for_next_spawn='100'",
            "<monster entity_template_id='a' spawn_pos_x='50' spawn_pos_y_inv='-40' spawn_rot='180'/>"
            "<monster entity_template_id='b' spawn_time='1.5'/>"));
  Wait(0.9f);
  EXPECT_THAT(GetMonsters(), IsEmpty());
  Wait(0.3f);
  // An assertion that stops the test, since the lines below use the monster.
  ASSERT_THAT(GetMonsters(), ElementsAre("a"));
  // The height is measured downwards from the top at 960, so -40 lies above it: 960 + 40 = 1000.
  EXPECT_EQ(Find("a")->GetPosition(), engine::Vec2(50, 1000));
  EXPECT_EQ(Find("a")->GetRotation(), 180);
  Wait(0.9f);
  EXPECT_THAT(GetMonsters(), SizeIs(1));
  Wait(0.6f);
  EXPECT_THAT(GetMonsters(), ElementsAre("a", "b"));
  // The group does not come again: its next turn would need 100 more points of progress, and its
  // window closes at 6.
  Wait(10);
  EXPECT_THAT(GetMonsters(), SizeIs(2));
}

TEST_F(WavesTest, HalfOfItsOccupationMustFitIntoTheWindow) {
  const std::string group = Group(
      "category='normal' progress_min='1' progress_max='2' progress_occupation='4' "
      "progress_for_next_spawn='1'",
      "<monster entity_template_id='a'/>");
  // Half of 4 is 2, and even from the very start of the window 1 + 2 = 3 lies beyond its end at 2.
  // In the test above 1 + 2 fits below 6.
  BeginWaves(group);
  Wait(3);
  EXPECT_THAT(GetMonsters(), IsEmpty());
}

TEST_F(WavesTest, TheBudgetDecidesHowManyComeAtOnce) {
  constexpr const char* kOnce =
      " category='normal' progress_min='0' progress_max='100' progress_occupation='3' "
      "progress_for_next_spawn='100'";
  // Together they would cost 11 of a budget of 10, so one has to wait.
  BeginWaves(Group(std::string("cost='6'") + kOnce, "<monster entity_template_id='a'/>") +
             Group(std::string("cost='5' priority='3'") + kOnce, "<monster entity_template_id='b'/>"));
  Wait(0.5f);
  EXPECT_THAT(GetMonsters(), ElementsAre("b"));  // the more important one
  // The occupation of 3 s has passed by now and the cost of b is free again, so a can follow
  // although b is still there.
  Wait(4);
  EXPECT_THAT(GetMonsters(), UnorderedElementsAre("a", "b"));
}

TEST_F(WavesTest, SpectorsHuntAShipWithoutTime) {
  BeginWaves(Group("category='spector' progress_min='2' progress_max='9' progress_for_next_spawn='100'",
                   "<monster entity_template_id='a'/>"));
  Wait(5);
  // Spectors count their progress from the moment the gauge is empty. The 5 s before don't matter,
  // though they lie in the window from 2 to 9, so the monster comes about 2 s from here.
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0);
  Wait(1.5f);
  EXPECT_THAT(GetMonsters(), IsEmpty());
  Wait(1);
  EXPECT_THAT(GetMonsters(), ElementsAre("a"));
}

TEST_F(WavesTest, AGroupCanWaitForASpecies) {
  constexpr const char* kAlways = "category='normal' progress_min='0' progress_max='100'";
  // Without progress_for_next_spawn a group may come again and again. The first stops by itself at
  // three of a, and the second gets its one chance while there are exactly two.
  BeginWaves(Group(kAlways, "<monster entity_template_id='a'/>",
                   "<extra_cond_list><extra_cond type='species_count_less_than' species='a' count='3'/>"
                   "</extra_cond_list>") +
             Group(kAlways, "<monster entity_template_id='b'/>",
                   "<extra_cond_list><extra_cond type='species_count_equal' species='a' count='2'/>"
                   "</extra_cond_list>"));
  Wait(2);
  EXPECT_EQ(GetPlayground()->CountSpecies("a"), 3);
  EXPECT_EQ(GetPlayground()->CountSpecies("b"), 1);
}

TEST_F(WavesTest, AChampionsFallEndsThePhase) {
  BeginWaves("");
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0.5f);
  BattleEntity* champion = SpawnEntity({.templateId = "champion"});
  // An ordinary monster's fall leaves the phase alone, so it is the champion that makes the
  // difference below.
  SpawnEntity({.templateId = "a"})->BroadCastEvent(Destroyed{});
  EXPECT_EQ(GetPhase(), 0);
  champion->BroadCastEvent(Destroyed{});
  EXPECT_EQ(GetPhase(), 1);
}

TEST_F(WavesTest, AHurdleEndsThePhaseWhenAllAreGone) {
  // The indices count from 0 in the order of the monster list, so 0,2 means a and the unknown one.
  // A monster that can't be made must not hold up the end of the hurdle.
  BeginWaves(
      Group("category='normal' is_hurdle='true' progress_min='0' progress_max='100' "
            "progress_for_next_spawn='100'",
            "<monster entity_template_id='a'/><monster entity_template_id='b' spawn_time='1'/>"
            "<monster entity_template_id='unknown'/>",
            "<kill_bonus_list><kill_bonus bonus_template_id='bonus' monster_indices='0,2'/>"
            "<kill_bonus bonus_template_id='bonus' monster_indices='0,3'/></kill_bonus_list>"));
  Wait(0.5f);
  Find("a")->BroadCastEvent(Destroyed{});
  Wait(0.5f);
  // Nobody is left on the field, but b is still to come, so the hurdle is not over.
  EXPECT_EQ(GetPhase(), 0);
  Wait(0.3f);
  // A monster that merely leaves counts as gone, just like one that was destroyed.
  Find("b")->BroadCastEvent(Remove{});
  Wait(0.1f);
  EXPECT_EQ(GetPhase(), 1);
  // The phase may rise once for a hurdle, not with each further update that finds it empty.
  Wait(1);
  EXPECT_EQ(GetPhase(), 1);
  EXPECT_THAT(TakeProblems(), SizeIs(2));  // nobody knows the third, and there is no fourth
}

TEST_F(WavesTest, WhatAHurdleGivesBackCountsForItsPhase) {
  BeginWaves(
      Group("category='normal' is_hurdle='true' progress_min='0' progress_max='100' "
            "progress_for_next_spawn='100'",
            "<monster entity_template_id='a'/><monster entity_template_id='b'/>",
            "<kill_bonus_list><kill_bonus bonus_template_id='bonus' monster_indices='0,1'/>"
            "</kill_bonus_list>"));
  // The bonus of 8 s is 0.08 of the gauge, which from 0.95 would reach past full. The surplus of
  // about 3 s belongs to the phase that ends and must not show up in the next.
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0.95f);
  Wait(0.5f);
  for (const char* id : {"a", "b"}) Find(id)->BroadCastEvent(Destroyed{});
  Wait(0.5f);
  EXPECT_EQ(GetPhase(), 1);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kPlayGauge), 1);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kExtraGaugeTime), 0);  // the next phase begins without
}

TEST_F(WavesTest, NothingMovesWhileTheGeneratorIsOff) {
  BeginWaves(Group("category='normal' progress_min='0' progress_max='100' progress_occupation='5'",
                   "<monster entity_template_id='a' spawn_time='0.5'/>"));
  Wait(0.3f);
  // The group has already started, but a is due at 0.5 s. Switching off holds back monsters on
  // their way as well as new groups.
  CommonVars::SetBool(CommonVars::kMonsterGeneratorOn, false);
  Wait(5);
  EXPECT_THAT(GetMonsters(), IsEmpty());
}

}  // namespace
