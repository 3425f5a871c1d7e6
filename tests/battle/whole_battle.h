/*
 * Sets up a complete battle with coordinator, playground and scene, for tests that follow it from
 * start to result. The constructor writes the constants and tables, and Start must follow, since
 * it begins the stage, defines the templates and puts everything into a running scene. After that
 * a test drives the battle and reads it through the small helpers, which look at the shared
 * playground and variables rather than at state of their own.
 */
#pragma once

#include "engine/base/director.h"
#include "engine/scene/scene.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/battle_result.h"
#include "game/data/user_local_data.h"
#include "tests/battle/battle_stage.h"

// A whole battle of a ship that nothing attacks, in phase 1 with a gauge of 60 s.
class WholeBattle : public BattleStage {
 protected:
  // The tables are written before Begin is called in Start, so a derived fixture can add its own
  // in its constructor.
  WholeBattle() {
    WriteConstants(
        R"(<close_battle_time>2</close_battle_time><battle_resume_count_time>1</battle_resume_count_time>
        <one_off_mana_recovery_sale_time>3</one_off_mana_recovery_sale_time>
        <one_off_mana_recovery_rate>0.5</one_off_mana_recovery_rate>
        <drop_gold_lv1_ammount>5</drop_gold_lv1_ammount><drop_gold_lv2_ammount>10</drop_gold_lv2_ammount>
        <drop_gold_lv3_ammount>25</drop_gold_lv3_ammount>)");
    // GetSecondsLeft relies on this play time of 60; change both together.
    WriteTable("phase_set", R"(<phase_set id="normal_battle_1" no="1"><play_time>60</play_time>
        <mana_rule>decrease</mana_rule></phase_set>)");
    WriteTable("phase", R"(<phase id="phase_1" no="1"><score_basis>2.5</score_basis>
        <champion_kill_gold>60</champion_kill_gold><best_extra_time>10</best_extra_time>
        <score_by_extra_time>100</score_by_extra_time><extra_time_rate_by_r_grade>0.5</extra_time_rate_by_r_grade>
        <time_for_ss_grade>45</time_for_ss_grade><time_for_s_grade>30</time_for_s_grade>
        <time_for_a_grade>15</time_for_a_grade><score_by_s_grade>70</score_by_s_grade></phase>)");
    // Names the template "ship", which Start defines. The number 1 is the character that Start
    // chooses.
    WriteTable("character", R"(<character id="ellie" no="1">
        <player_entity_template_id>ship</player_entity_template_id></character>)");
    WriteTable("quest", R"(<quest id="grades" no="3"><condition_type>get_grade</condition_type>
          <condition_number>2</condition_number><condition_sub_data_1>1,2</condition_sub_data_1>
          <condition_sub_data_2>A</condition_sub_data_2></quest>)");
    CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToLobby);
    CommonVars::SetInt(CommonVars::kPlayType, kPlayNormalBattle1);
  }

  // Takes the data by value and sets phase set and character to 1, whatever the caller put there,
  // because the tables have no others. The other fields pass through unchanged.
  BattleCoordinator* Start(BattleInitData data = {}) {
    Begin();
    data.phase_set_no = 1;
    data.character_no = 1;
    // 0 stands for a phase the caller left open. A battle can still start in a later one, say 3,
    // if the caller asks for it.
    if (data.start_phase == 0) data.start_phase = 1;
    BattleContext::SetBattleInitData(data);
    // The drops share one template through src_id and differ by id, so the battle can make each by
    // name and CountDrops finds them in one list.
    Define(R"(<entity_template id="ship" category="player" control_class="empty_control"><attackee hp="100"/>
        </entity_template><entity_template id="drop" category="drop_item" control_class="empty_control"/>
        <entity_template id="drop_item_gold_lv1" src_id="drop"/><entity_template id="drop_item_gold_lv2" src_id="drop"/>
        <entity_template id="drop_item_gold_lv3" src_id="drop"/><entity_template id="one_off_mana_recovery" src_id="drop"/>
        <entity_template id="r_grade" src_id="drop"/><entity_template id="ss_grade" src_id="drop"/>
        <entity_template id="s_grade" src_id="drop"/><entity_template id="a_grade" src_id="drop"/>
        <entity_template id="b_grade" src_id="drop"/>)");
    Ref<engine::Scene> scene = engine::Scene::create();
    engine::Director::Get().RunScene(scene.get());
    // A frame without time makes the director take up the new scene before the battle is added to
    // it.
    engine::Director::Get().Frame(0);
    BattleCoordinator* battle = BattleCoordinator::Get();
    // The coordinator is prepared before the playground, and both get the data stored in the
    // context above, with the defaults filled in.
    battle->Prepare(BattleContext::GetBattleInitData());
    scene->AppendChild(battle, 2);
    BattlePlayground::Get()->Prepare(BattleContext::GetBattleInitData());
    scene->AppendChild(BattlePlayground::Get(), 1);
    // Clears the problems that the setup itself reports, so a test sees those of its own battle:
    TakeProblems();  // a pilot without weapons and spirits
    return battle;
  }

  static BattleEntity* GetShip() { return BattlePlayground::Get()->GetPlayerEntity(); }
  // Sent to the ship as damage, where one point stands for one second of the gauge.
  static void HitShip(int seconds) { GetShip()->BroadCastEvent(Damaged{seconds, false, 0}); }
  // The gauge runs from 1 down to 0, so 0.5 means 30 s.
  static float GetSecondsLeft() { return CommonVars::GetFloat(CommonVars::kPlayGauge) * 60; }
  static bool IsClosing() { return CommonVars::GetFloat(CommonVars::kCloseBattleProgress) > 0; }
  // Counts what lies in the list of drops, of whatever kind, so a test should compare it before
  // and after.
  static size_t CountDrops() {
    return BattlePlayground::Get()->GetEntityList(BattleEntityData::kDropItem).size();
  }
  // Builds the result anew from what the battle has stored in the user's local data, so a test
  // also covers writing and reading it back.
  BattleResult ReadResult() const {
    BattleResult result;
    result.ReadFrom(CommonContext::GetUserLocalData()->GetStringForKey(BattleResult::kKey, ""));
    return result;
  }
};
