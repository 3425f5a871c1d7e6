/*
 * Checks the script language of the templates: expressions first, then how triggers fire, then
 * single conditions and actions. Most tests spawn a monster with a trigger list and read the
 * recorded events, where a trigger makes itself heard by broadcasting a custom event. Reading the
 * events also empties the record, so each look covers only what happened since the last one.
 * Triggers for "init" have fired by the time the spawn returns, those that answer an event fire
 * inside BroadCastEvent, and those that watch a state need a Step.
 */
#include <climits>

#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/content/movement/move_component.h"
#include "game/battle/script/interpreters.h"
#include "game/ui/ui_command.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

class ScriptTest : public BattleStage {
 protected:
  // A monster with these triggers.
  BattleEntity* SpawnWith(const std::string& triggers, const std::string& components = "",
                          EntityBirth birth = {.position = engine::Vec2{320, 480}}) {
    return Spawn("<entity_template category='monster' control_class='empty_control'>" + components +
                     "<trigger_list>" + triggers + "</trigger_list></entity_template>",
                 birth);
  }
  // One that says "yes" whenever this condition holds.
  BattleEntity* SpawnAsking(const std::string& condition, const std::string& components = "") {
    return SpawnWith("<trigger repeated='true'><condition " + condition +
                         "/><action type='broadcast_custom_event' name='yes'/></trigger>",
                     components);
  }
  // Takes all events away, also those that do not match. Two words from the same moment cannot be
  // asked for in two calls.
  bool Says(BattleEntity* entity, const std::string& word = "yes") {
    const std::vector<std::string> events = TakeEvents(entity);
    return std::ranges::count(events, "custom event " + word) > 0;
  }
  // Clears the record first, so that a yes from the spawn or from an earlier frame does not count,
  // then gives the condition exactly one frame.
  bool Holds(BattleEntity* entity) {
    TakeEvents(entity);
    Step();
    return Says(entity);
  }
};

// -- Expressions

TEST_F(ScriptTest, Assigns) {
  // With hp = 5 and a = 2 the names give known numbers. The names b and c are left unset on
  // purpose: in a sum they add nothing, so a + b + c stays 2.
  BattleEntity* entity = SpawnWith("");
  entity->GetVariables().Set("hp", 5);
  entity->GetVariables().Set("a", 2);
  // Whole numbers stay whole except in a division, where 7 / 2 gives 3.5. Results beyond the range
  // of an int stop at its ends: 2000000000 * -2 would be -4000000000 and becomes INT_MIN. Dividing
  // by zero gives 0 as a float. A minus at the front is a sign, and inside quotes it is plain
  // text.
  const std::vector<std::pair<std::string, Variable>> cases = {
      {"x = hp - 1", 4},
      {"x = hp - 1.5", 3.5f},
      {"x = 7 / 2", 3.5f},
      {"x=7*2", 14},
      {"x = -3", -3},
      {"x = -3 - 2", -5},
      {"x = a + b + c", 2},
      {"x = 'a-b'", "a-b"},
      {"x = hp", 5},
      {"x = 1.5", 1.5f},
      {"x = 3000000000", INT_MAX},
      {"x = 2000000000 * -2", INT_MIN},
      {"x = 1 / 0", 0.f},
  };
  for (const auto& [text, expected] : cases) {
    const ScriptArithmeticInterpretor assignment(text);
    EXPECT_EQ(assignment.GetVarName(), "x") << text;
    // The type is compared on its own because values of different types can count as equal, as the
    // next test shows with 3 and 3.7.
    EXPECT_EQ(assignment.Compute(entity).Type(), expected.Type()) << text;
    EXPECT_TRUE(assignment.Compute(entity) == expected) << text;
  }
  // An unset name alone yields no value at all, unlike in the sum above.
  for (const std::string nothing : {"x =", "x", "", "x = unknown"}) {
    EXPECT_EQ(ScriptArithmeticInterpretor(nothing).Compute(entity).Type(), Variable::kNone) << nothing;
  }
  // The upper end is excluded, so 4 is never drawn. With 200 draws it is practically impossible
  // that one of the three others is missing.
  std::set<int> drawn;
  for (int i = 0; i < 200; ++i) {
    drawn.insert(ScriptArithmeticInterpretor("x = 1 ~ 4").Compute(entity).ToInt());
  }
  EXPECT_THAT(drawn, ElementsAre(1, 2, 3));
}

// The left side decides how the two are compared. In count==3.7 the count is a whole number, so
// 3.7 is cut to 3 and they are equal; in 3.7 == 3 the left side keeps its fraction and they
// differ. A single = is no comparison, and two unset names are not equal even to each other.
TEST_F(ScriptTest, Compares) {
  BattleEntity* entity = SpawnWith("");
  entity->GetVariables().Set("count", 3);
  entity->GetVariables().Set("name", "boss");
  for (const char* expression : {"count >= 3", "count==3.7", "2 < count", "name == 'boss'", "count != 4"}) {
    EXPECT_TRUE(ScriptComparisonInterpretor(expression).CompareResult(entity)) << expression;
  }
  for (const char* expression :
       {"3.7 == 3", "name != 'ship'", "count = 3", "count", "", "nobody == nobody"}) {
    EXPECT_FALSE(ScriptComparisonInterpretor(expression).CompareResult(entity)) << expression;
  }
}

// An assignment writes to the entity unless it is marked global or the battle already has the
// name. So the first n stays with its entity, the second goes to the battle, and the third,
// without the mark, reads 7 there and writes 8 back. The order of the spawns is what makes this
// work.
TEST_F(ScriptTest, KeepsVariablesApart) {
  const std::string count =
      "<trigger><condition type='init'/><action type='variable' value='n = 1'/></trigger>";
  BattleEntity* first = SpawnWith(count);
  EXPECT_EQ(first->GetVariables().GetInt("n"), 1);
  EXPECT_FALSE(GetPlayground()->GetVariables().IsExist("n"));
  SpawnWith(
      "<trigger><condition type='init'/><action type='variable' value='n = 7' global='true'/></trigger>");
  SpawnWith("<trigger><condition type='init'/><action type='variable' value='n = n + 1'/></trigger>");
  EXPECT_EQ(GetPlayground()->GetVariables().GetInt("n"), 8);
  EXPECT_EQ(VariableStorageHelper::GetInt("n", first), 8);  // the battle's hides its own
}

// -- Triggers

TEST_F(ScriptTest, FiresOnceUnlessItRepeats) {
  // All three triggers watch a phase of 0, which holds the whole time, so only their own settings
  // keep them apart.
  BattleEntity* entity = SpawnWith(R"(
      <trigger><condition type="phase_expr" operator="==" rhs="0"/>
        <action type="broadcast_custom_event" name="once"/></trigger>
      <trigger repeated="true" repeated_cooltime="0.45"><condition type="phase_expr" operator="==" rhs="0"/>
        <action type="broadcast_custom_event" name="often"/></trigger>
      <trigger initial_off="true"><condition type="phase_expr" operator="==" rhs="0"/>
        <action type="broadcast_custom_event" name="later"/></trigger>)");
  TakeEvents(entity);
  // The repeating trigger fires in the first frame and again once 0.45 seconds have passed, which
  // takes five frames of 0.1. A third time would come in the eleventh frame, and there are ten.
  Step(10, 0.1f);
  EXPECT_THAT(TakeEvents(entity),
              ElementsAre("custom event once", "custom event often", "custom event often"));
  // Triggers are counted from zero, so 2 is the one that began switched off. A number beyond the
  // list does nothing.
  entity->BroadCastEvent(ResetTrigger{2});
  entity->BroadCastEvent(ResetTrigger{99});
  Step();
  EXPECT_TRUE(Says(entity, "later"));
}

TEST_F(ScriptTest, CombinesConditions) {
  const auto phase = [](int number) {
    return "<condition type='phase_expr' operator='==' rhs='" + std::to_string(number) + "'/>";
  };
  // Without a time given, time_elapsed holds in the first frame and serves as a plain yes. The
  // phase is not 7 in this test, which serves as a plain no.
  const std::string yes = "<condition type='time_elapsed'/>", no = phase(7);
  // Conditions side by side must all hold, and groups can be nested. The attribute not_condition
  // turns the result of a whole group around: an "or" of a single no becomes true and lets the
  // outer "and" of the last case hold.
  const std::vector<std::pair<std::string, bool>> cases = {
      {yes + yes, true},
      {yes + no, false},
      {"", false},
      {"<and>" + yes + no + "</and>", false},
      {"<or>" + no + yes + "</or>", true},
      {"<or>" + no + no + "</or>", false},
      {"<and>" + no + "</and><or>" + yes + "</or>", true},  // the "or" is what counts
      {"<and not_condition='true'>" + no + "</and>", true},
      {"<and><or>" + no + yes + "</or><or>" + no + "</or></and>", false},
      {"<and><or>" + no + yes + "</or><or not_condition='true'>" + no + "</or></and>", true},
  };
  for (const auto& [conditions, expected] : cases) {
    BattleEntity* entity =
        SpawnWith("<trigger>" + conditions + "<action type='broadcast_custom_event' name='yes'/></trigger>");
    EXPECT_EQ(Holds(entity), expected) << conditions;
  }
}

// Five frames make 0.5 seconds, so when the phase becomes right the time of 0.55 is still not
// over. One more frame is enough, because the clock has run all along. Had it started with the
// phase, six frames more would be needed.
TEST_F(ScriptTest, TimeGoesOnBesideWhatDoesNotHold) {
  BattleEntity* entity = SpawnWith(
      "<trigger><condition type='phase_expr' operator='==' rhs='3'/>"
      "<condition type='time_elapsed' elapsed_time='0.55'/>"
      "<action type='broadcast_custom_event' name='yes'/></trigger>");
  Step(5, 0.1f);
  CommonVars::SetInt(CommonVars::kPhase, 3);
  EXPECT_FALSE(Says(entity));
  Step(1, 0.1f);
  EXPECT_TRUE(Says(entity));
}

// Each event is recorded before the triggers answer it, which gives this order. The trigger for
// "disappear" still gets its turn although the entity is already leaving.
TEST_F(ScriptTest, ADestroyedEntityHasOnlyItsLastWords) {
  BattleEntity* entity = SpawnWith(R"(
      <trigger><condition type="destroyed"/><action type="broadcast_custom_event" name="farewell"/></trigger>
      <trigger><condition type="disappear"/><action type="broadcast_custom_event" name="gone"/></trigger>
      <trigger repeated="true"><condition type="time_elapsed"/>
        <action type="broadcast_custom_event" name="yes"/></trigger>)");
  TakeEvents(entity);
  entity->BroadCastEvent(Destroyed{});
  entity->BroadCastEvent(Remove{});
  EXPECT_THAT(TakeEvents(entity),
              ElementsAre("destroyed", "custom event farewell", "removed", "custom event gone"));
}

// Each firing calls itself twice, so this would never end by itself. The firings stop at 1000 for
// one event from outside, and the count starts anew with the next event, hence 2000. In the second
// trigger the removal asks for a removal again, which must return too.
TEST_F(ScriptTest, LoopsEnd) {
  BattleEntity* loop = SpawnWith(R"(
      <trigger repeated="true"><condition type="custom_event" name="again"/>
        <action type="variable" value="n = n + 1"/><action type="broadcast_custom_event" name="again"/>
        <action type="broadcast_custom_event" name="again"/></trigger>
      <trigger><condition type="disappear"/><action type="disappear"/></trigger>)");
  loop->BroadCastEvent(CustomEvent{"again"});
  EXPECT_EQ(loop->GetVariables().GetInt("n"), 1000);
  loop->BroadCastEvent(CustomEvent{"again"});
  EXPECT_EQ(loop->GetVariables().GetInt("n"), 2000);
  loop->BroadCastEvent(Remove{});
}

// An unknown condition does not hold the others back, and an unknown action does not stop those
// after it. Both are reported, which makes two problems.
TEST_F(ScriptTest, UnknownWordsAreTold) {
  BattleEntity* entity = SpawnWith(
      "<trigger><condition type='moon_is_full'/><condition type='init'/><action type='howl'/>"
      "<action type='broadcast_custom_event' name='yes'/></trigger>");
  EXPECT_TRUE(Says(entity));
  EXPECT_THAT(TakeProblems(), SizeIs(2));
}

// -- Conditions

TEST_F(ScriptTest, AsksTheEntity) {
  const std::string hp = "<attackee hp='100'/>";
  BattleEntity* weak = SpawnAsking("type='hp_expr' operator='<=' hp='50'", hp);
  EXPECT_FALSE(Holds(weak));
  // Exactly 50 of 100 remain, and <= includes the border.
  weak->BroadCastEvent(Damaged{50, false, -1});
  EXPECT_TRUE(Holds(weak));

  // The monster stands at x = 320. A distance of 10 is still within the range of 10, a distance of
  // 20 is not. It was spawned without a maker, and that counts as a master that has disappeared,
  // but not as a root spawner that has.
  EXPECT_TRUE(Holds(SpawnAsking("type='pos_x_approach' pos_x='310' range='10'")));
  EXPECT_FALSE(Holds(SpawnAsking("type='pos_x_approach' pos_x='300' range='10'")));
  EXPECT_TRUE(Holds(SpawnAsking("type='master_disappear'")));
  EXPECT_FALSE(Holds(SpawnAsking("type='root_spawner_disappear'")));
  EXPECT_FALSE(Holds(SpawnAsking("type='hp_expr' operator='=' hp='0'")));

  // pos_y_inv is measured from the upper edge, so 400 means a height of 960 - 400 = 560. From 500
  // at 60 a second the riser is at 530 after 30 frames and passes 560 before the 70th.
  Define(R"(<entity_template id="riser" category="monster" control_class="moving_control">
      <moving_control_data y="60" x="60"/><trigger_list>
        <trigger><condition type="pos_y_approach" pos_y_inv="400"/>
          <action type="broadcast_custom_event" name="there"/></trigger>
        <trigger><condition type="move_check"/><action type="broadcast_custom_event" name="moves"/></trigger>
      </trigger_list></entity_template>)");
  BattleEntity* riser = SpawnEntity({.templateId = "riser", .position = engine::Vec2{320, 500}});
  Step(30);
  EXPECT_THAT(TakeEvents(riser), ElementsAre("added", "custom event moves"));
  Step(40);
  EXPECT_TRUE(Says(riser, "there"));
}

TEST_F(ScriptTest, AsksTheBattle) {
  Begin();
  BattleInitData data;
  // The battle gets one water card, number 12 of grade 3. The conditions below ask for it from
  // both sides.
  data.card_skills[1] = {.card_no = 12, .grade = 3, .skill_type = BattleSkillType::kWaterCard};
  data.card_skills[1].abilities = {{.ability_no = 5}};
  data.card_skills[3].skill_type = BattleSkillType::kNone;
  BattleContext::SetBattleInitData(data);
  CommonVars::SetInt(CommonVars::kPlayType, kPlayStageBattle);
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0.25f);
  CommonVars::SetBool(CommonVars::kBasicWeaponOn, true);
  // All of these hold with the values set above. There is no player and there are no bees, so both
  // counts are 0. The < has to be written as &lt; because it stands inside an XML attribute, while
  // > may stand as it is.
  for (const char* condition :
       {"type='play_gauge_expr' operator='&lt;' rhs='0.3'",
        "type='battle_type_check' battle_type='stage_battle'", "type='basic_weapon_fire_state' state='true'",
        "type='equip_card' water_card_no='12'",
        "type='card_grade_expr' card_type='water' operator='>=' rhs='3'",
        "type='count_entity_category' category='player' operator='==' rhs='0'",
        "type='count_entity_species' species='bees' operator='!=' count='1'",
        "type='not_exist' specify='variable' name='x' not_condition='true'"}) {
    EXPECT_TRUE(Holds(SpawnAsking(condition))) << condition;
  }
  // What is missing makes a condition fail, even where the bare number would pass. A grade of at
  // least 0 fails without a friend card, a count other than 5 fails for an unknown category, and a
  // distance of at least 0 fails without a player. With equip_card every named card must be there,
  // so the water card alone is not enough.
  for (const char* condition :
       {"type='close_battle'", "type='stage_clear'", "type='equip_card' water_card_no='12' fire_card_no='1'",
        "type='card_grade_expr' card_type='friend' operator='>=' rhs='0'", "type='exist' name='x'",
        "type='count_entity_category' category='nobody' operator='!=' rhs='5'", "type='compare'",
        "type='magic_stone_check' magic_stone_no='5'",
        "type='pos_x_distance' target='player' operator='>=' distance='0'"}) {
    EXPECT_FALSE(Holds(SpawnAsking(condition))) << condition;
  }
}

TEST_F(ScriptTest, KnowsWhomItHits) {
  BattleEntity* target = SpawnWith("", "<attackee hp='10'/>");
  // Only the attacker is told of the hit. The target gets no Damaged and keeps its 10 hp, so each
  // call starts from the same state.
  const auto hit = [&](BattleEntity* attacker, int damage) {
    TakeEvents(attacker);
    attacker->BroadCastEvent(AttackHit{target->GetTag(), damage});
    return Says(attacker);
  };
  BattleEntity* deadly = SpawnAsking("type='attack' check_type='target_death'");
  // The condition compares the damage with the hp that are left: 9 of 10 lets the target live, 10
  // is its death.
  EXPECT_FALSE(hit(deadly, 9));
  EXPECT_TRUE(hit(deadly, 10));
  BattleEntity* harmless = SpawnAsking("type='attack' check_type='target_survived'");
  EXPECT_TRUE(hit(harmless, 9));
  EXPECT_FALSE(hit(harmless, 10));
  // The attacker remembers whom it has hit. Only the first hit on a tag counts until
  // ForgetAttackedEntity removes that tag from its memory.
  BattleEntity* curious = SpawnAsking("type='attack' check_type='first_attack_on_target'");
  EXPECT_TRUE(hit(curious, 1));
  EXPECT_FALSE(hit(curious, 1));
  curious->BroadCastEvent(ForgetAttackedEntity{target->GetTag()});
  EXPECT_TRUE(hit(curious, 1));
  EXPECT_FALSE(hit(SpawnAsking("type='attack' target='player'"), 1));
  EXPECT_TRUE(hit(SpawnAsking("type='attack'"), 1));
}

// The damage is added up over several hits and must exceed the limit. 10 is not enough, 11 is, and
// then the sum begins again at zero, so that another 10 is silent.
TEST_F(ScriptTest, CountsWhatHurts) {
  BattleEntity* entity = SpawnAsking("type='more_than_damaged' damage='10'");
  const auto hurt = [&](int damage) {
    entity->BroadCastEvent(Damaged{damage, false, -1});
    return Says(entity);
  };
  EXPECT_FALSE(hurt(10));
  EXPECT_TRUE(hurt(1));
  EXPECT_FALSE(hurt(10));
}

TEST_F(ScriptTest, HearsWhatThePlayerCollects) {
  BattleEntity* player = Spawn("<entity_template category='player' control_class='empty_control'/>");
  // The asking entity is a monster, yet it hears an event that the player broadcasts. It has to be
  // spawned before the event, and a fresh one for each call keeps the answers apart.
  const auto collects = [&](const std::string& check, BattleLooteeEffect::Define effect, float amount) {
    BattleEntity* entity = SpawnAsking("type='loot' check_type='" + check + "'");
    player->BroadCastEvent(Looted{effect, amount, 0.5f});
    return Says(entity);
  };
  EXPECT_TRUE(collects("all_elemental", BattleLooteeEffect::kFriendElemental, 2));
  EXPECT_FALSE(collects("all_elemental", BattleLooteeEffect::kGold, 1));
  // The amount tells the kinds apart: 1 is a normal elemental and 2 is an "ex" one.
  EXPECT_TRUE(collects("water_elemental_normal", BattleLooteeEffect::kWaterElemental, 1));
  EXPECT_FALSE(collects("water_elemental_ex", BattleLooteeEffect::kWaterElemental, 1));
  EXPECT_TRUE(collects("water_elemental_ex", BattleLooteeEffect::kWaterElemental, 2));
  EXPECT_FALSE(collects("self_elemental_normal", BattleLooteeEffect::kFireElemental, 1));  // has no card

  BattleEntity* waiting = SpawnAsking("type='spawned_drop_item' check_type='fire_elemental'");
  player->BroadCastEvent(LooteePrepared{BattleLooteeEffect::kWaterElemental});
  EXPECT_FALSE(Says(waiting));
  player->BroadCastEvent(LooteePrepared{BattleLooteeEffect::kFireElemental});
  EXPECT_TRUE(Says(waiting));
}

// -- Actions

TEST_F(ScriptTest, Acts) {
  BattleEntity* player = Spawn("<entity_template category='player' control_class='empty_control'/>");
  // Each action is paired with the one event it leaves behind. Left-out attributes show their
  // defaults: -1 for the spawner index and for the rates not named, false for a state. A tween
  // duration that is no number becomes 0.1.
  const std::vector<std::pair<std::string, std::string>> cases = {
      {"type='destroy_self'", "destroyed"},
      {"type='disappear'", "removed"},
      {"type='activate_all_spawner'", "spawner -1 on"},
      {"type='deactivate_spawner' spawner_index='2'", "spawner 2 off"},
      {"type='set_attacker_active_state' attacker_active_state='true'", "attacker active true"},
      {"type='set_attackee_active_state'", "attackee active false"},
      {"type='play_sequence' sequence_name='wave'", "sequence wave"},
      {"type='play_sequence' sequence_name='wave' tween_duration='x'", "sequence wave 0.1"},
      {"type='reserved_sequence' sequence_name='idle' target='self'", "reserve sequence idle"},
      {"type='set_rate_of_damage_taken_by_skill' fire='0.5'", "damage rates 0.5 -1 -1 -1"},
      {"type='hp_recovery' hp_recovery_amount_value='3'", "recover hp 3 0"},
  };
  for (const auto& [action, event] : cases) {
    // A new entity for each case, since some of the actions end it. The trigger waits for "go", so
    // that the events of the spawn can be cleared before.
    BattleEntity* entity =
        SpawnWith("<trigger><condition type='custom_event' name='go'/><action " + action + "/></trigger>");
    TakeEvents(entity);
    entity->BroadCastEvent(CustomEvent{"go"});
    EXPECT_THAT(TakeEvents(entity), ElementsAre("custom event go", event)) << action;
  }
  // Here the monster acts but the event arrives at the player. attach_to_player leaves no event
  // there.
  TakeEvents(player);
  SpawnWith(
      "<trigger><condition type='init'/><action type='make_player_invincible' invincible_time='2'/>"
      "<action type='attach_to_player'/></trigger>");
  EXPECT_THAT(TakeEvents(player), ElementsAre("invincible 2"));
}

TEST_F(ScriptTest, SetsTheCourseOfTheBattle) {
  CommonVars::SetInt(CommonVars::kPhase, 1);
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0.5f);
  // Everything hangs on "init", so no Step is needed. Actions run in their written order: size
  // must be assigned before set_scale reads it as x, while the 0.5 for y is taken as a plain
  // number.
  BattleEntity* entity = SpawnWith(R"(<trigger><condition type="init"/>
      <action type="ceasefire"/><action type="set_basic_weapon_fire_state" fire_state="true"/>
      <action type="stage_clear"/><action type="set_monster_generator_state" state="true"/>
      <action type="refill_play_gauge"/><action type="end_tutorial"/>
      <action type="variable" value="size = 3"/><action type="set_scale" x="size" y="0.5"/>
      <action type="set_rotation" rot="45"/><action type="close_battle"/></trigger>)");
  EXPECT_TRUE(CommonVars::GetBool(CommonVars::kCeasefire));
  EXPECT_TRUE(CommonVars::GetBool(CommonVars::kBasicWeaponOn));
  EXPECT_TRUE(CommonVars::GetBool(CommonVars::kStageCleared));
  EXPECT_TRUE(CommonVars::GetBool(CommonVars::kMonsterGeneratorOn));
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kPlayGauge), 0.5f);  // these two are for the first flight
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kPhase), 1);
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kCloseBattleProgress), 0);
  EXPECT_EQ(entity->GetScaleX(), 3);
  EXPECT_EQ(entity->GetScaleY(), 0.5f);
  EXPECT_EQ(entity->GetRotation(), 45);
}

TEST_F(ScriptTest, SwitchesLawsOfMotion) {
  // The id is a list with commas, and spaces around a name do not matter. Laws that are not named
  // are switched off, so patrol stops, and the unknown x does no harm.
  BattleEntity* entity = SpawnWith(
      "<trigger><condition type='custom_event' name='go'/><action type='set_move_comp' id='x, "
      "rush'/></trigger>",
      "<move><patrol id='patrol'/><rush id='rush' on='false'/></move>");
  entity->BroadCastEvent(CustomEvent{"go"});
  const auto& laws = entity->GetMoveComp()->GetMoveControlList();
  EXPECT_FALSE(laws[0]->on);
  EXPECT_TRUE(laws[1]->on);
}

TEST_F(ScriptTest, DropsGoldByChance) {
  std::string templates;
  // The action finds its drops by these ids. The species gives each level a name to count by.
  for (const std::string level : {"1", "2", "3", "4"}) {
    templates += "<entity_template id='drop_item_gold_lv" + level + "' category='drop_item' species='lv" +
                 level + "' control_class='empty_control'/>";
  }
  Define(templates);
  for (int i = 0; i < 100; ++i) {
    SpawnWith(
        "<trigger><condition type='init'/><action type='random_spawn_gold' lv2='0.3' lv4='0.2'/></trigger>");
  }
  BattlePlayground* playground = GetPlayground();
  // Levels without a chance do not drop. With 100 monsters the counts scatter by about 5 around 30
  // and 20, so a margin of 15 makes a failure by bad luck very rare.
  EXPECT_EQ(playground->CountSpecies("lv1") + playground->CountSpecies("lv3"), 0);
  EXPECT_NEAR(playground->CountSpecies("lv2"), 30, 15);
  EXPECT_NEAR(playground->CountSpecies("lv4"), 20, 15);
}

}  // namespace
