/*
 * Drives the controls of bosses and other monsters through short templates written as text, and
 * judges them by the events they record, where they stand and whether they still exist. A test
 * spawns an entity, advances the battle by some steps and then takes the events. Taking them
 * empties the record, so a list holds just what came after the last taking, and the order of steps
 * and takings is part of a test. A step without a given length lasts a sixtieth of a second: 30 of
 * them carry a bird of speed 100 from 800 to 750.
 */
#include "tests/battle/battle_stage.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::FloatNear;
using testing::Not;

class Monsters : public BattleStage {
 protected:
  // One of these, with that data and so many spawners that make nothing.
  BattleEntity* SpawnMonster(const std::string& controlClass, const std::string& attributes,
                             const std::string& children, engine::Vec2 position = {320, 700},
                             int spawners = 3) {
    // The data element is named after the control class, so siren reads siren_control_data;
    // puffer, father_puffer and mother_puffer share puffer_control_data.
    std::string data = controlClass + "_control_data";
    if (controlClass.ends_with("puffer")) data = "puffer_control_data";
    std::string text = "<entity_template category='monster' control_class='" + controlClass +
                       "'><attackee hp='100' apply_monster_hp_rate='false'/><" + data + " " + attributes +
                       ">" + children + "</" + data + "><spawner_list>";
    while (spawners-- > 0) text += "<spawner/>";
    BattleEntity* monster = Spawn(text + "</spawner_list></entity_template>", position);
    // Drops what was recorded during the birth, so that the exact lists in the tests start with
    // the first step.
    TakeEvents(monster);
    return monster;
  }
  BattleEntity* SpawnShip(engine::Vec2 position) {
    return Spawn(R"(<entity_template id="ship" category="player" grade="1" control_class="empty_control">
        <attackee hp="100"/></entity_template>)",
                 position);
  }
  // Steps of a tenth of a second, and what happened in them.
  std::vector<std::string> Watch(const BattleEntity* monster, int steps) {
    Step(steps, 0.1f);
    return TakeEvents(monster);
  }
};

// The breathing group has nine times the rate of the other, so free draws would soon repeat it;
// strict alternation shows that self_exclusive bars the group just used. The first group lists
// time 0.3 before time 0, yet spawner 0 fires first: the times decide, not the order in the list.
TEST_F(Monsters, TheDragonBossNeverAttacksTwiceInTheSameWay) {
  BattleEntity* boss = SpawnMonster("dragon_boss", "", R"(<pattern_group_list self_exclusive="true">
      <pattern_group rate="1" duration="0.45"><pattern time="0.3" pattern_spawner_index="1"/><pattern time="0" pattern_spawner_index="0"/></pattern_group>
      <pattern_group rate="9" duration="0.25" is_breathe="true"/></pattern_group_list>)");
  const std::vector<std::string> events = Watch(boss, 40);
  // Each attack in turn; the next begins in the frame in which the last one ends.
  const std::vector<std::string> round = {"spawner 0 on", "spawner 1 on", "sequence idle",
                                          "sequence prepare_howling", "sequence idle"};
  // Either group may be drawn first, so the comparison starts at the first shot of spawner 0. A
  // round lasts about 0.8 seconds, which leaves room for three rounds of five events within 4
  // seconds.
  const auto start = std::ranges::find(events, "spawner 0 on");
  // Has to end the test on failure: with fewer events the loop would read past the end of the
  // vector.
  ASSERT_GE(events.end() - start, 15);
  for (int i = 0; i < 15; ++i) EXPECT_EQ(start[i], round[i % 5]);
}

TEST_F(Monsters, DragonsDiveAndClimbHome) {
  // Heights named inv are counted down from the top of a window 960 high, so 700 means y 260, the
  // lowest point of the dive.
  const std::string dive = R"(prepare_rush_duration="0.5" rush_init_speed="1000" rush_pos_y_inv="700"
      return_init_speed="400" rush_min_interval="0.35" rush_max_interval="0.35")";
  // Neither monster's data names this id; the dive asks for it by itself, so it is defined before
  // the dive starts.
  Define(
      R"(<entity_template id="dragon_fear_pattern_selector" category="decoration" control_class="empty_control"/>)");
  BattleEntity* boss =
      SpawnMonster("dragon_boss", dive,
                   R"(<pattern_group_list><pattern_group rate="1" is_rush="true"/></pattern_group_list>)");
  BattleEntity* dragon = SpawnMonster("dragon", dive, "", {200, 700});
  // After 1.1 seconds the boss has prepared for 0.5 and fallen the 440 from 700 to 260. The dragon
  // first waits its interval of 0.35, so its return is looked for three steps later.
  Step(11, 0.1f);
  EXPECT_EQ(boss->GetPositionY(), 260);
  EXPECT_THAT(TakeEvents(boss), ElementsAre("sequence prepare", "sequence rush"));
  EXPECT_NE(GetPlayground()->GetEntity("dragon_fear_pattern_selector"), nullptr);
  Step(3, 0.1f);
  EXPECT_THAT(TakeEvents(dragon), ElementsAre("sequence prepare", "sequence rush", "sequence return"));
  EXPECT_LT(dragon->GetPositionY(), 500);
  EXPECT_THAT(TakeEvents(boss), ElementsAre("sequence return"));
  EXPECT_GT(boss->GetPositionY(), 300);
  Step(200);
  EXPECT_THAT(TakeEvents(boss), Contains("sequence prepare"));  // it is home, and begins again
}

TEST_F(Monsters, AFallenDragonNoLongerShowsWhereItWouldDive) {
  for (const std::string id : {"lane", "dragon_fear_pattern_selector"})
    Define("<entity_template id='" + id + "' category='decoration' control_class='empty_control'/>");
  // Preparing takes 5 seconds, so after 0.2 the dragon is still showing the lane and has not
  // dived.
  BattleEntity* dragon = SpawnMonster(
      "dragon", R"(prepare_rush_duration="5" rush_spawn_entity_template_id="lane")", "", {200, 700});
  Step(2, 0.1f);
  // An EntityRef turns false when its entity is gone, which a plain pointer could not tell.
  const EntityRef lane = GetPlayground()->GetEntity("lane");
  ASSERT_TRUE(lane);
  dragon->BroadCastEvent(Destroyed{});
  Step(2);
  EXPECT_FALSE(lane);
}

TEST_F(Monsters, YoungDragonsFleeFromAChampion) {
  BattleEntity* young = SpawnMonster("baby_dragon", "", "", {200, 800});
  // Asked at the end in place of the pointer, which must not be used once the dragon has left.
  const EntityRef youngDragon = young;
  Step(60);
  EXPECT_EQ(young->GetPosition(), (engine::Vec2{200, 800}));
  Spawn(R"(<entity_template category="monster" grade="4" control_class="empty_control"/>)");
  Step(60);
  EXPECT_LT(young->GetPositionX(), 150);
  EXPECT_GT(young->GetPositionY(), 850);
  Step(120);
  EXPECT_FALSE(youngDragon);
}

TEST_F(Monsters, SummonersOfABattleShareOneRandomOrder) {
  const std::string summoner =
      R"(<entity_template category="attack_controller" control_class="dragon_random_spawn_control">
      <spawner_list><spawner/><spawner/><spawner/></spawner_list></entity_template>)";
  // Six summoners with three spawners run twice through the shared order, so each spawner comes up
  // exactly twice. Independent draws would give that in only about one case of eight.
  std::multiset<std::string> fired;
  for (int i = 0; i < 6; ++i) {
    for (const std::string& event : TakeEvents(Spawn(summoner))) fired.insert(event);
  }
  for (const char* spawner : {"spawner 0 on", "spawner 1 on", "spawner 2 on"})
    EXPECT_EQ(fired.count(spawner), 2u);

  // They stay until a champion has come and gone.
  const auto countSummoners = [this] {
    return GetPlayground()->GetEntityList(BattleEntityData::kAttackController).size();
  };
  Step(10);
  BattleEntity* champion =
      Spawn(R"(<entity_template category="monster" grade="4" control_class="empty_control"/>)");
  Step(10);
  EXPECT_EQ(countSummoners(), 6u);
  champion->BroadCastEvent(Destroyed{});
  Step(2);
  EXPECT_EQ(countSummoners(), 0u);
}

TEST_F(Monsters, LightningReachesFromTheDragonToTheShip) {
  BattleEntity* ship = SpawnShip({320, 200});
  const std::string box =
      R"(<attacker damage="1"/><collider collision_type="box"><box_collision_data width="20" height="100"/></collider>)";
  BattleEntity* bolt =
      Spawn(R"(<entity_template category="monster_attack" control_class="dragon_lightning">)" + box +
                R"(<dragon_lightning_control_data before_delay="0.5"/></entity_template>)",
            {20, 600});
  // The bolt spans the way from its birthplace to the ship: its centre is the middle of (20, 600)
  // and (320, 200), and its length, 500 for sides of 300 and 400, is five times the box height of
  // 100. Rotation runs clockwise from straight up, so right and down gives 143.13.
  EXPECT_EQ(bolt->GetPosition(), (engine::Vec2{170, 400}));
  EXPECT_FLOAT_EQ(bolt->GetCollisionScaleY(), 5);
  EXPECT_THAT(bolt->GetRotation(), FloatNear(143.13f, 0.01f));
  EXPECT_THAT(TakeEvents(bolt), ElementsAre("attacker active false", "added"));
  EXPECT_THAT(Watch(bolt, 8), ElementsAre("attacker active true"));

  // From a chain each follows a ship that jumps aside only so far.
  Define(R"(<entity_template id="bolt" category="monster_attack" control_class="empty_control">)" + box +
         "</entity_template>");
  EntityBirth birth{.position = engine::Vec2{320, 600}, .rotation = 180};
  Spawn(R"(<entity_template category="monster_attack" control_class="dragon_chain_lightning">
      <dragon_chain_lightning_control_data search_angle="80"><pattern_list>
        <pattern template_id="bolt" time="0"/><pattern template_id="bolt" time="0.5" max_pos_x_diff="60"/>
      </pattern_list></dragon_chain_lightning_control_data></entity_template>)",
        birth);
  Step();
  // Relies on the list keeping the order of birth, so that its last entry is the newest bolt and
  // not the chain itself.
  const auto lastBolt = [this] {
    return GetPlayground()->GetEntityList(BattleEntityData::kMonsterAttack).back();
  };
  EXPECT_EQ(lastBolt()->GetPosition(), (engine::Vec2{320, 400}));
  EXPECT_FLOAT_EQ(lastBolt()->GetCollisionScaleY(), 4);
  ship->BroadCastEvent(Remove{});
  SpawnShip({520, 200});
  Step(40);
  // The ship jumped 200 aside, but max_pos_x_diff lets the aim follow by 60 at most: from 320 to
  // 380, which puts the middle between chain and aim at 350.
  EXPECT_EQ(lastBolt()->GetPosition(), (engine::Vec2{350, 400}));
}

constexpr const char* kBase = R"(<base idle_duration="1" charging_duration="0.5" fire_post_duration="0.5"/>)";

TEST_F(Monsters, PuffersSwellFireAndRest) {
  BattleEntity* puffer =
      SpawnMonster("puffer", "", std::string("<pattern type='normal'>") + kBase + "</pattern>");
  Step(2, 0.4f);
  EXPECT_THAT(TakeEvents(puffer), ElementsAre());
  Step(1, 0.4f);
  EXPECT_THAT(TakeEvents(puffer), ElementsAre("sequence prepare"));
  // Idling ended at 1.0, and the 0.2 beyond it must count towards the charge: with 0.4 more that
  // makes 0.6, past the 0.5 needed. If each state began its time at zero, the charge would still
  // be running here.
  Step(1, 0.4f);
  EXPECT_THAT(TakeEvents(puffer), ElementsAre("sequence fire_last"));
  Step(1, 0.4f);
  EXPECT_THAT(TakeEvents(puffer), ElementsAre("spawner 0 on"));
}

TEST_F(Monsters, PufferParentsChangeTheirWays) {
  // The argument brings the end of its own opening tag and may add child elements after it, since
  // the base follows directly.
  const auto patterns = [](const std::string& other) {
    return R"(<caret_move_module side_move_duration="1"/><pattern type="normal">)" + std::string(kBase) +
           "</pattern><pattern enable_probability='100' " + other + kBase + "</pattern>";
  };
  BattleEntity* father = SpawnMonster("father_puffer", "", patterns("type='stop'>"), {200, 700});
  BattleEntity* mother = SpawnMonster(
      "mother_puffer", "",
      patterns(
          R"(type="special"><hide hide_prepare_duration="0.2" hide_duration="0.5" show_duration="0.3"/>)"),
      {200, 700});
  Step(23, 0.1f);
  // At 2.3 seconds the first round of 1 + 0.5 + 0.5 is over and the second pattern, with
  // probability 100, has begun; a father who stops must have the same x at 4.8.
  const float x = father->GetPositionX();
  EXPECT_THAT(TakeEvents(father), Contains("spawner 0 on"));
  Step(25, 0.1f);
  EXPECT_EQ(father->GetPositionX(), x);
  EXPECT_THAT(TakeEvents(father), Contains("spawner 1 on"));
  EXPECT_THAT(TakeEvents(mother), ElementsAre("sequence prepare", "sequence fire_last", "spawner 0 on",
                                              "sequence hide", "sequence show", "sequence prepare",
                                              "sequence fire_last", "spawner 1 on", "spawner 2 on"));
  // Born at 200, she fires her second pattern from the middle of the window, which is 640 wide.
  EXPECT_EQ(mother->GetPositionX(), 320);
}

TEST_F(Monsters, TheSirenCallsPuffersWhenSheIsWeak) {
  // Both directions of the call name spawner 1, so it does not matter which way she is moving when
  // she weakens.
  BattleEntity* siren =
      SpawnMonster("siren", R"(fire_interval_on_basic_move="0.45" basic_move_spawner_index="0"
      call_puffer_start_hp_rate="0.5" prepare_call_puffer_l2r_spawner_index="1"
      prepare_call_puffer_r2l_spawner_index="1" puffer_bubble_spawner_index="2")",
                   "<caret_move_module side_move_duration='1'/>", {200, 700});
  // At intervals of 0.45 four shots fit into 2.1 seconds; a fifth would need 2.25.
  EXPECT_THAT(Watch(siren, 21),
              ElementsAre("spawner 0 on", "sequence fire", "spawner 0 on", "sequence fire", "spawner 0 on",
                          "sequence fire", "spawner 0 on", "sequence fire"));
  // Leaves 40 of 100 hit points, a rate of 0.4 and so below the 0.5 at which she starts to call.
  siren->BroadCastEvent(Damaged{60, false, -1});
  Watch(siren, 1);
  BattleEntity* bubble = Spawn(
      R"(<entity_template category="monster" species="puffer_prepare" control_class="empty_control"/>)");
  const std::vector<std::string> events = Watch(siren, 25);
  // Basic shots may come before the call, so the list is compared from the call on; without a call
  // the range is empty and the comparison fails. No shot may follow the idle while the bubble is
  // there.
  const auto call = std::ranges::find(events, "spawner 1 on");
  EXPECT_THAT(std::vector(call, events.end()),
              ElementsAre("spawner 1 on", "sequence fire_loop", "spawner 2 on", "sequence idle"));
  // She waits for the bubbles to open.
  bubble->BroadCastEvent(Remove{});
  EXPECT_THAT(Watch(siren, 10), Contains("sequence fire"));
}

TEST_F(Monsters, TheFirebirdFiresInTheMiddle) {
  BattleEntity* bird = SpawnMonster("phoenix_champion", R"(fire_cooltime="1" fire_time="0.5"
      fire_time_spawner_indices="1, 2" idle_time_spawner_indices="0" idle_spawn_delay_time="0.7")",
                                    "<caret_move_module side_move_duration='6'/>", {200, 700});
  // 175 steps are 2.92 seconds: idle shots fall at 0.7, 1.4, 2.1 and 2.8. The cooling time of 1
  // second is long over, but the bird holds its fire until it reaches the middle, at about 3
  // seconds.
  Step(175);
  EXPECT_THAT(TakeEvents(bird), ElementsAre("spawner 0 on", "spawner 0 on", "spawner 0 on", "spawner 0 on"));
  Step(10);
  EXPECT_THAT(bird->GetPositionX(), FloatNear(320, 1));
  EXPECT_THAT(TakeEvents(bird), ElementsAre("spawner 1 on", "spawner 2 on"));
}

TEST_F(Monsters, FirebirdsFlareUpWhereTheyHit) {
  EntityBirth birth{.position = engine::Vec2{320, 800}, .rotation = 180};
  // Held by a Ref, so that its events can still be taken after it has been destroyed.
  const engine::Ref<BattleEntity> bird(
      Spawn(R"(<entity_template category="monster_attack" control_class="phoenix">
      <phoenix_control_data init_speed="100" max_speed="100" max_scale="3" scale_time="0.5"/></entity_template>)",
            birth));
  Step(30);
  EXPECT_THAT(bird->GetPositionY(), FloatNear(750, 0.1f));
  EXPECT_EQ(bird->GetRotation(), 0);
  bird->BroadCastEvent(AttackHit{0, 1});
  Step(15);
  // Half of scale_time gives half of max_scale, so the growth starts from zero; an even growth
  // from 1 would be at 2 by now.
  EXPECT_THAT(bird->GetScale(), FloatNear(1.5f, 0.1f));
  EXPECT_THAT(TakeEvents(bird.get()), Not(Contains("destroyed")));
  Step(16);
  EXPECT_THAT(TakeEvents(bird.get()), Contains("destroyed"));
}

TEST_F(Monsters, StonesFallWhenTheServantsRest) {
  BattleEntity* caller = SpawnMonster("meteor_caller", "", R"(<entrance_module duration="0.1"/>
      <call_servant duration="0.5" servant_spawner_indices="0"/>
      <call_meteor duration="1"><pattern><drop time="0.8" meteor_spawner_index="2"/><drop time="0.35" meteor_spawner_index="1"/></pattern></call_meteor>)");
  // The drops fire by time, not as listed: spawner 1 at 0.35 and spawner 2 at 0.8. Entrance,
  // servants and meteors take 0.1 + 0.5 + 1 = 1.6 seconds, so the 1.8 watched here end inside the
  // second call, whose spawner is on but not yet off.
  EXPECT_THAT(Watch(caller, 18),
              ElementsAre("entrance finished", "spawner 0 on", "spawner 0 off", "sequence frenzy_prepare",
                          "spawner 1 on", "spawner 2 on", "spawner 0 on", "sequence idle"));
}

TEST_F(Monsters, TheBeeQueenCallsWhenSheTurns) {
  BattleEntity* queen = SpawnMonster(
      "queen_bee_boss", R"(left_spawn_index="1" right_spawn_index="2" left_side_move_duration="0.5")",
      "<caret_move_module side_move_duration='1'/>", {200, 700});
  const std::vector<std::string> events = Watch(queen, 40);
  ASSERT_GE(events.size(), 4u);
  // Which side comes first is left open; the two spawners just have to take turns.
  EXPECT_NE(events[0], events[1]);
  EXPECT_EQ(events[0], events[2]);
  EXPECT_EQ(events[1], events[3]);
}

TEST_F(Monsters, MagiciansRestBetweenTheirCasts) {
  WriteConstants("<drop_item_init_speed_y>0</drop_item_init_speed_y>");
  SpawnMonster("drop_item_magician", R"(magic_type="dwindle" magic_cool_time="1" dwindling_scale="0.5")", "");
  Define(R"(<entity_template id="item" category="drop_item" control_class="empty_control"/>)");
  const auto isEnchanted = [](BattleEntity* item) { return item->GetVariables().IsExist("drop_item_state"); };
  BattleEntity* early = SpawnEntity({.templateId = "item", .position = engine::Vec2{320, 400}});
  // 62 steps are 1.03 seconds, just past the cooling time. The late item meets a ready magician,
  // while the early one is not made up for: a cast takes an item as it appears.
  Step(62);
  BattleEntity* late = SpawnEntity({.templateId = "item", .position = engine::Vec2{320, 400}});
  Step();
  EXPECT_FALSE(isEnchanted(early));  // it was not ready yet
  EXPECT_TRUE(isEnchanted(late));
}

}  // namespace
