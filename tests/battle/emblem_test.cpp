/*
 * Starts battles with chosen card combinations and checks which attacks or damage rates the ship
 * gets from them. The fixture writes the combination table in its constructor, before a test calls
 * StartWith to pick rows by number and define the attacks they make. Tests then send events to
 * monsters or to the ship, let frames pass with Step, and read the outcome from GetStrikes or from
 * the coordinator's superposition rate.
 */
#include "tests/battle/whole_battle.h"

namespace {

using testing::ElementsAre;

// These double as the "no" of the table rows and as the numbers StartWith hands to the battle, so
// both sides must keep using them.
constexpr int kFireBurst = 1, kIceBurst = 2, kLightning = 3, kFireSong = 4, kPoppers = 5, kIceGuard = 6;

class EmblemTest : public WholeBattle {
 protected:
  EmblemTest() {
    const auto row = [](int no, const std::string& type, const std::string& values) {
      return "<card_combination id='e" + std::to_string(no) + "' no='" + std::to_string(no) + "'><type>" +
             type + "</type>" + values + "</card_combination>";
    };
    // Sub data is told apart by its number in the element name: value(2, "100") gives
    // <type_sub_data_2>100</type_sub_data_2>.
    const auto value = [](int n, const std::string& text) {
      const std::string name = "type_sub_data_" + std::to_string(n);
      return "<" + name + ">" + text + "</" + name + ">";
    };
    WriteTable("card_combination",
               row(kFireBurst, "burn_death_spawn", value(1, "fire_burst")) +
                   row(kIceBurst, "freeze_death_spawn", value(1, "ice_burst")) +
                   row(kLightning, "light_accumulative_spawn",
                       value(1, "lightning") + value(2, "100") + value(3, "1")) +
                   row(kFireSong, "fire_attack_superposition",
                       value(1, "fire") + value(2, "8") + value(3, "6") + value(4, "2")) +
                   row(kPoppers, "bomb_on_damaged", "") +
                   row(kIceGuard, "freeze_death_spawn_two", value(1, "ice_guard") + value(2, "2")));
  }

  // Every template here takes its category from "strike" through src_id. Without it GetStrikes,
  // which looks through player attacks, would miss them.
  BattleCoordinator* StartWith(std::vector<int> emblems) {
    BattleInitData data;
    data.card_combination_nos = std::move(emblems);
    BattleCoordinator* battle = Start(data);
    Define(R"(<entity_template id="strike" category="player_attack" control_class="empty_control"/>
        <entity_template id="fire_burst" src_id="strike"/><entity_template id="ice_burst" src_id="strike"/>
        <entity_template id="lightning" src_id="strike"/><entity_template id="bomb_attack" src_id="strike"/>
        <entity_template id="ice_guard" src_id="strike" species="ice_guard"/>)");
    return battle;
  }
  BattleEntity* SpawnMonster() {
    return Spawn(R"(<entity_template id="monster" category="monster" control_class="empty_control">
        <attackee hp="1000" apply_monster_hp_rate="false"/><burn/><freeze/>
        <collidee collision_type="circle"><circle_collision_data radius="20"/></collidee></entity_template>)");
  }
  // Strikes without a maker, or made by another strike, are left out, so attacks a test spawns
  // itself do not blur the count.
  static std::vector<std::string> GetStrikes() {
    std::vector<std::string> ids;
    for (const BattleEntity* strike :
         BattlePlayground::Get()->GetEntityList(BattleEntityData::kPlayerAttack)) {
      if (strike->GetMaker() == GetShip()) ids.push_back(strike->GetData().template_id);
    }
    return ids;
  }
};

TEST_F(EmblemTest, WhoFallsBurningAndFrozenBurstsOnce) {
  StartWith({kFireBurst, kIceBurst});
  for (int i = 0; i < 2; ++i) {
    BattleEntity* monster = SpawnMonster();
    monster->BroadCastEvent(Burn{100, 2, 1, 0});
    monster->BroadCastEvent(Freeze{2, 1});
    // Both combinations match a monster that burns and is frozen; its tag decides. Tag 7 gives
    // ice_burst, tag 8 fire_burst.
    const bool isOdd = monster->GetTag() % 2 != 0;
    const size_t before = GetStrikes().size();
    monster->BroadCastEvent(Destroyed{});
    // An assertion, since back() on an empty list in the next line would be undefined.
    ASSERT_EQ(GetStrikes().size(), before + 1);
    EXPECT_EQ(GetStrikes().back(), isOdd ? "ice_burst" : "fire_burst");
  }
  // Neither burning nor frozen, so its fall adds nothing to the two strikes.
  SpawnMonster()->BroadCastEvent(Destroyed{});
  EXPECT_EQ(GetStrikes().size(), 2u);
}

TEST_F(EmblemTest, OnlySoManyGuardsStand) {
  StartWith({kIceGuard});
  // One more fall than the row's second value, 2, allows guards.
  for (int i = 0; i < 3; ++i) {
    BattleEntity* monster = SpawnMonster();
    monster->BroadCastEvent(Freeze{2, 1});
    monster->BroadCastEvent(Destroyed{});
  }
  EXPECT_THAT(GetStrikes(), ElementsAre("ice_guard", "ice_guard"));
}

TEST_F(EmblemTest, LightGathersUntilItStrikes) {
  StartWith({kLightning});
  BattleEntity* monster = SpawnMonster();
  const auto hit = [&](BattleEntity* attacker) {
    attacker->BroadCastEvent(AttackHit{monster->GetTag(), 60});
  };
  const auto makeRay = [&](BattleEntity* maker) {
    return SpawnEntity({.templateId = "strike", .maker = maker, .skillType = BattleSkillType::kLightCard});
  };
  BattleEntity* ray = makeRay(nullptr);
  hit(ray);
  // Twice 60 makes 120, above the row's 100
  hit(ray);  // enough, but too early
  EXPECT_TRUE(GetStrikes().empty());
  // At sixty frames a second this is just over the one second in the row's third value.
  Step(62);
  hit(ray);
  EXPECT_THAT(GetStrikes(), ElementsAre("lightning"));

  // What the lightning strikes does not count, nor what it makes.
  Step(62);
  BattleEntity* spark = makeRay(BattlePlayground::Get()->GetEntity("lightning"));
  // Five hits of 60 after another long wait would suffice if the spark's maker did not rule it
  // out.
  for (int i = 0; i < 5; ++i) hit(spark);
  EXPECT_EQ(GetStrikes().size(), 1u);
}

TEST_F(EmblemTest, ElementalsInARowStrengthenTheirSkills) {
  BattleCoordinator* battle = StartWith({kFireSong});
  const auto loot = [](BattleLooteeEffect::Define effect) {
    GetShip()->BroadCastEvent(Looted{effect, 1, 0.5f});
  };
  loot(BattleLooteeEffect::kWaterElemental);
  EXPECT_EQ(battle->GetSuperpositionDamageRate(BattleSkillType::kFireCard), 0);
  for (int i = 0; i < 3; ++i) loot(BattleLooteeEffect::kFireElemental);
  // Three elementals count as two, the row's fourth value: 2 * 8 % = 0.16.
  EXPECT_FLOAT_EQ(battle->GetSuperpositionDamageRate(BattleSkillType::kFireCard), 0.16f);
  EXPECT_EQ(battle->GetSuperpositionDamageRate(BattleSkillType::kWaterCard), 0);
  // 363 frames are 6.05 seconds, just past the row's 6.
  Step(363);
  EXPECT_EQ(battle->GetSuperpositionDamageRate(BattleSkillType::kFireCard), 0);
}

TEST_F(EmblemTest, AHitSetsOffABomb) {
  StartWith({kPoppers});
  HitShip(1);
  // The row names no template, so this id has to match the one the battle itself asks for.
  EXPECT_THAT(GetStrikes(), ElementsAre("bomb_attack"));
}

}  // namespace
