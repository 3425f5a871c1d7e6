/*
 * Checks combat from the blow to its effects: who may hit whom and how often, how the damage is
 * worked out, and what hit points, shields, burning and freezing make of it. Some tests place an
 * attack and a target on the same spot and let the steps find the collision, while others call the
 * attack directly through Hit. The results are read as hit points or as the events that the battle
 * stage has recorded. Taking the events also removes them, so a later check sees only what
 * happened since.
 */
#include "game/battle/combat/attack.h"

#include "game/app/common_vars.h"
#include "game/battle/entity/battle_entity.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// Its circle lets a stepped collision find it, unlike the targets of SpawnTarget. Grade 3 matters
// as well, because percent damage does not apply to that grade.
constexpr const char* kTarget =
    R"(<entity_template category="monster" grade="3" control_class="empty_control"><attackee hp="50"/>
         <collidee collision_type="circle"><circle_collision_data radius="20"/></collidee></entity_template>)";

class AttackTest : public BattleStage {
 protected:
  // The position is fixed where a target spawned without a position can be reached, so a few steps
  // are enough for a hit. Attribute texts use single quotes, as they are pasted into the template.
  BattleEntity* SpawnAttack(const std::string& attacker, const std::string& head = "",
                            BattleSkillType::Define skillType = BattleSkillType::kNone) {
    return Spawn("<entity_template category='player_attack' control_class='empty_control' " + head +
                     "><attacker " + attacker +
                     "/><collider collision_type='circle'><circle_collision_data radius='20'/></collider>"
                     "</entity_template>",
                 {.position = engine::Vec2{320, 480}, .skillType = skillType});
  }
  // Has no collidee, so a target made here is meant to be struck through Hit. The burn component
  // is there for attacks that set it on fire.
  BattleEntity* SpawnTarget(const std::string& attackee, const std::string& head = "") {
    return Spawn("<entity_template category='monster' control_class='empty_control' " + head + "><attackee " +
                 attackee + "/><burn/></entity_template>");
  }
  // Skips the collision but keeps the other rules of Attack. The attacker needs an attacker
  // component and the target an attackee component.
  static void Hit(BattleEntity* attacker, BattleEntity* target) {
    attacker->GetAttackerComp()->Attack(target->GetAttackeeComp());
  }
  // A player whose cards' magic stones have these abilities, all rolled 50.
  BattleEntity* SpawnPlayer(const std::string& abilities) {
    // The list is set before the player is spawned, so that its entries with index 1 find the
    // roll. With value1 at 50, "value1" used as a rate means 0.5.
    BattleCardSkillData card;
    card.skill_type = BattleSkillType::kFireCard;
    card.abilities = {{.ability_no = 1, .value1 = 50, .skill_type = card.skill_type}};
    GetPlayground()->SetAbilityList(card);
    return Spawn("<entity_template category='player' control_class='empty_control'><ability_list>" +
                 abilities + "</ability_list><attackee hp='100'/></entity_template>");
  }
  // property='normal' makes it an ability of the player, which then works on attacks that are
  // separate entities.
  static std::string Ability(const std::string& type, const std::string& values) {
    return "<ability index='1' property='normal' type='" + type + "' " + values + "/>";
  }
};

TEST_F(AttackTest, AShotHurtsEachMonsterItCrossesOnce) {
  BattleEntity* monster = Spawn(kTarget);
  BattleEntity* shot = SpawnAttack("damage='10'");
  // The two overlap for 60 steps, a full second, yet there is one hit, because the attack names no
  // damage interval.
  Step(60);
  EXPECT_THAT(TakeEvents(monster), ElementsAre("added", "damaged 10"));
  EXPECT_THAT(TakeEvents(shot),
              ElementsAre("added", "attack hit " + std::to_string(monster->GetTag()) + " 10"));
  EXPECT_EQ(shot->GetLastAttackEntityId(), monster->GetTag());
  EXPECT_EQ(monster->GetAttackeeComp()->GetHp(), 40);
}

TEST_F(AttackTest, ComesBackAfterItsIntervals) {
  BattleEntity* first = Spawn(kTarget);
  BattleEntity* second = Spawn(kTarget);
  // The 0.5 holds for the same target, the 0.2 between any two hits. The first monster is hit at
  // once, the second after about 0.2 seconds, then the first at 0.5 and the second at 0.7; the 51
  // steps end at 0.85, before the next turn.
  SpawnAttack("damage='1' damage_interval='0.5' global_damage_interval='0.2'");
  Step(1);
  EXPECT_THAT(TakeEvents(first), ElementsAre("added", "damaged 1"));
  EXPECT_THAT(TakeEvents(second), ElementsAre("added"));
  Step(50);
  EXPECT_THAT(TakeEvents(first), ElementsAre("damaged 1"));
  EXPECT_THAT(TakeEvents(second), ElementsAre("damaged 1", "damaged 1"));
}

TEST_F(AttackTest, AGroupHitsATargetOnce) {
  // The maker stands out of reach and serves only as what the three bursts have in common.
  BattleEntity* maker = Spawn(kTarget, engine::Vec2{100, 100});
  BattleEntity* target = Spawn(kTarget);
  const std::string burst =
      R"(<entity_template category="player_attack" control_class="empty_control">
           <attacker damage="5" grouped_by_maker="true"/>
           <collider collision_type="circle"><circle_collision_data radius="5"/></collider></entity_template>)";
  // On their own the three would deal 15 in all; grouped by their maker they count as one attack
  // and deal 5.
  for (int i = 0; i < 3; ++i) Spawn(burst, {.maker = maker, .position = engine::Vec2{320, 480}});
  Step(10);
  EXPECT_THAT(TakeEvents(target), ElementsAre("added", "damaged 5"));
}

TEST_F(AttackTest, NobodyHitsWhenHeMayNot) {
  BattleEntity* monster = Spawn(kTarget);
  BattleEntity* shot = SpawnAttack("damage='10'");
  // A blow that lands leaves an event with the shot, so no event means no hit. The events must be
  // emptied before each call, or the broadcast that changed the state would itself be taken for a
  // hit.
  const auto isHit = [&] {
    Hit(shot, monster);
    return !TakeEvents(shot).empty();
  };
  TakeEvents(shot);
  CommonVars::SetFloat(CommonVars::kCloseBattleProgress, 0.1f);
  EXPECT_FALSE(isHit());
  CommonVars::SetFloat(CommonVars::kCloseBattleProgress, 0);
  shot->BroadCastEvent(SetAttackerActive{false});
  TakeEvents(shot);
  EXPECT_FALSE(isHit());
  shot->BroadCastEvent(SetAttackerActive{true});
  TakeEvents(shot);
  monster->BroadCastEvent(SetAttackeeActive{false});
  EXPECT_FALSE(monster->CanBeAttacked());
  // The monster has a collidee and lies on the shot, so this step gives the collision its chance,
  // too.
  Step();
  EXPECT_THAT(TakeEvents(shot), IsEmpty());
  monster->BroadCastEvent(SetAttackeeActive{true});
  // Without an interval a shot hits a monster once, so this also shows that the refused blows did
  // not use up that one hit.
  EXPECT_TRUE(isHit());
}

TEST_F(AttackTest, DamageGoesThroughItsFactors) {
  // Gives card 7 the factor 2 at grade 3, which the blow at the end of this test uses.
  WriteTable("card", R"(<card no="7"><damage_factor_grade_3>2</damage_factor_grade_3></card>)");
  CommonVars::SetFloat(CommonVars::kFireCardDamageRate, 1.5f);
  struct Case {
    const char* attacker;
    const char* attackee;
    const char* targetHead;
    BattleSkillType::Define skillType;
    const char* event;
  };
  // A fire card makes 10 into 15 through the rate 1.5, and 12 hit points limit that to 12. Five
  // percent of 200 adds 10 to make 20; a resistance of 0.5 halves the addition to 5 and gives 15;
  // at grade 3 the addition is dropped and 10 remain.
  const Case cases[] = {
      {"damage='10'", "hp='100'", "", BattleSkillType::kNone, "damaged 10"},
      {"damage='10'", "hp='100'", "", BattleSkillType::kFireCard, "damaged 15"},
      {"damage='10'", "hp='12'", "", BattleSkillType::kFireCard, "damaged 12"},  // never more than there is
      {"damage='10' percent_damage='5'", "hp='200'", "", BattleSkillType::kNone, "damaged 20"},
      {"damage='10' percent_damage='5'", "hp='200' percent_damage_resist='0.5'", "", BattleSkillType::kNone,
       "damaged 15"},
      {"damage='10' percent_damage='5'", "hp='200'", "grade='3'", BattleSkillType::kNone, "damaged 10"},
  };
  for (const Case& c : cases) {
    BattleEntity* target = SpawnTarget(c.attackee, c.targetHead);
    Hit(SpawnAttack(c.attacker, "", c.skillType), target);
    EXPECT_THAT(TakeEvents(target), Contains(c.event)) << c.attacker;
  }

  BattleEntity* target = SpawnTarget("hp='100'");
  // The target's own rates depend on the kind of attack. Fire takes the first: 10 x 1.5 x 0.5 is
  // 7.5, cut to 7. An attack without a card takes the last, and at 0 it leaves no event at all.
  target->BroadCastEvent(SetDamageRates{{0.5f, 2, 1, 0}});
  Hit(SpawnAttack("damage='10'", "", BattleSkillType::kFireCard), target);
  EXPECT_THAT(TakeEvents(target), Contains("damaged 7"));
  Hit(SpawnAttack("damage='10'"), target);
  EXPECT_THAT(TakeEvents(target), IsEmpty());

  // What a card's skill makes hurts by the card's grade.
  BattleEntity* skill = SpawnAttack("damage='0'");
  // Number and grade are set and marked as inherited before the blow is spawned, so that it can
  // take them over from its maker. Its 10 then doubles to 20.
  skill->SetProperty("card_no", 7);
  skill->SetProperty("card_grade", 3);
  skill->SetPropertyInheritance("card_no", true);
  skill->SetPropertyInheritance("card_grade", true);
  BattleEntity* blow = Spawn(R"(<entity_template category="player_attack" control_class="empty_control">
                                  <attacker damage="10"/></entity_template>)",
                             {.maker = skill});
  target = SpawnTarget("hp='100'");
  Hit(blow, target);
  EXPECT_THAT(TakeEvents(target), Contains("damaged 20"));
}

TEST_F(AttackTest, AHitWithoutDamageStillActs) {
  BattleEntity* target = Spawn(kTarget);
  BattleEntity* shot = SpawnAttack(
      "freezing_time='2' freezing_power='0.4' burn_time='2' burn_damage='9' destroyed_on_attack='true'");
  // No damage event and no "attack hit" appear, yet freezing, burning and the shot's own
  // destruction still happen.
  Hit(shot, target);
  EXPECT_THAT(TakeEvents(target), ElementsAre("added", "freeze 2 0.4", "burn 9 2 0"));
  EXPECT_THAT(TakeEvents(shot), ElementsAre("added", "destroyed"));

  // The ram suffers the damage it deals: 40 - 30 leaves 10.
  BattleEntity* ram = Spawn(R"(<entity_template category="monster" control_class="empty_control">
      <attacker damage="30" damaged_on_attack="true"/><attackee hp="40"/></entity_template>)");
  Hit(ram, target);
  EXPECT_EQ(ram->GetAttackeeComp()->GetHp(), 10);
}

TEST_F(AttackTest, StonesStrengthenThePlayersAttacks) {
  // Two increasers multiply rather than add: a burn of 20 becomes 20 x 1.5 x 1.5 = 45. The
  // freezing power grows from 0.5 to 0.75, and the count of 3 arrives as the limit of the burn's
  // stack.
  SpawnPlayer(Ability("add_damage_to_burning_entity", "rate='value1'") +
              Ability("add_damage_to_burning_entity", "rate='0.1'") +
              Ability("burn_damage_increaser", "rate='value1'") +
              Ability("burn_damage_increaser", "rate='0.5'") +
              Ability("superposition_burn_attack", "count='3'") +
              Ability("freezing_move_slow_effect_stronger", "rate='value1'") +
              Ability("light_accum_damage_increase", "rate='value1'") +
              Ability("burn_death_spawn_damage_increase", "probability='1' rate='3'"));
  BattleEntity* target = SpawnTarget("hp='12'");
  Hit(SpawnAttack("burn_time='2' burn_damage='20' freezing_time='1' freezing_power='0.5'"), target);
  EXPECT_THAT(TakeEvents(target), ElementsAre("added", "freeze 1 0.75", "burn 45 2 3"));
  // The limit to the hit points left does not cover the extra for burning, so 19 is reported on a
  // target that had 12. The hit points still stop at 0.
  Hit(SpawnAttack("damage='15'"), target);  // burning, it suffers more than it had left
  EXPECT_THAT(TakeEvents(target), Contains("damaged 19"));
  EXPECT_EQ(target->GetAttackeeComp()->GetHp(), 0);

  // What emblems send out
  const auto hurt = [&](BattleSkillType::Define skillType) {
    // Both card rates are set to 1, so that just the abilities of the player's stones change the
    // 10.
    CommonVars::SetFloat(CommonVars::kFireCardDamageRate, 1);
    CommonVars::SetFloat(CommonVars::kLightCardDamageRate, 1);
    BattleEntity* other = SpawnTarget("hp='100'");
    Hit(SpawnAttack("damage='10'", "attack_type='agent'", skillType), other);
    return 100 - other->GetAttackeeComp()->GetHp();
  };
  // The rate 3 of the burn death ability makes 30, with probability 1 to leave nothing to chance.
  // The light ability adds half and makes 15.
  EXPECT_EQ(hurt(BattleSkillType::kFireCard), 30);
  EXPECT_EQ(hurt(BattleSkillType::kLightCard), 15);
}

TEST_F(AttackTest, HitPointsComeFromThePhaseTheMakerOrTheCard) {
  // The table is written before Begin, and the phase is chosen afterwards.
  WriteTable(
      "phase",
      R"(<phase no="3"><monster_hp_rate>2</monster_hp_rate><boss_monster_hp_rate>5</boss_monster_hp_rate></phase>)");
  Begin();
  CommonVars::SetInt(CommonVars::kPhase, 3);
  CommonVars::SetFloat(CommonVars::kWaterCardDamageRate, 3);
  const auto hp = [](const BattleEntity* entity) { return entity->GetAttackeeComp()->GetHp(); };
  // In phase 3 an ordinary monster gets 10 x 2, one of grade 4 gets 10 x 5 as a boss, and one that
  // opts out of the rate keeps its 10.
  BattleEntity* monster = SpawnTarget("hp='10'");
  EXPECT_EQ(hp(monster), 20);
  EXPECT_EQ(hp(SpawnTarget("hp='10'", "grade='4'")), 50);
  EXPECT_EQ(hp(SpawnTarget("hp='10' apply_monster_hp_rate='false'")), 10);
  // Brings the maker to 15 of 20. The child takes over the 15 instead of its own 1, and the rate
  // 0.75 shows that the maximum of 20 came along.
  monster->BroadCastEvent(Damaged{5, false, -1});
  BattleEntity* child = Spawn(R"(<entity_template category="monster" control_class="empty_control">
      <attackee hp="1" inherit_hp_from_maker="true"/></entity_template>)",
                              {.maker = monster});
  EXPECT_EQ(hp(child), 15);
  EXPECT_EQ(child->GetHpRate(), 0.75f);
  // Phase 0 takes the phase's rates out of play; the 30 come from 10 times the water card's rate
  // of 3.
  CommonVars::SetInt(CommonVars::kPhase, 0);
  EXPECT_EQ(hp(Spawn(R"(<entity_template category="player_buff" control_class="empty_control">
      <attackee hp="10" sync_hp_with_skill_fixed_damage="true"/></entity_template>)",
                     {.skillType = BattleSkillType::kWaterCard})),
            30);
}

TEST_F(AttackTest, AtZeroHitPointsItFalls) {
  BattleEntity* player = SpawnPlayer("");
  BattleEntity* monster = SpawnTarget("hp='10'");
  monster->BroadCastEvent(Damaged{4, false, -1});
  // Recovery is a fixed amount plus a share of the maximum: 6 + 1 + 0.2 x 10 = 9. The next one
  // would pass the maximum and stops at 10.
  monster->BroadCastEvent(RecoverHp{1, 0.2f});
  EXPECT_EQ(monster->GetAttackeeComp()->GetHp(), 9);
  monster->BroadCastEvent(RecoverHp{100, 0});
  EXPECT_EQ(monster->GetAttackeeComp()->GetHp(), 10);
  monster->BroadCastEvent(Damaged{99, false, -1});
  // Comes after the hit points have reached zero and must not bring the monster back.
  monster->BroadCastEvent(RecoverHp{5, 0});
  EXPECT_EQ(monster->GetAttackeeComp()->GetHp(), 0);
  EXPECT_THAT(TakeEvents(monster), testing::IsSupersetOf({"hp zero", "destroyed"}));

  // The Ref keeps the entity alive after its destruction, so that its tag can still be read for
  // the last check.
  const engine::Ref<BattleEntity> champion(
      SpawnTarget("hp='10' destroy_delay='0.5'", "grade='4'"));  // asked after its end, too
  champion->BroadCastEvent(Damaged{10, false, -1});
  // The fall of a grade 4 monster protects the player. The player has to exist before it happens.
  EXPECT_THAT(TakeEvents(player), Contains("invincible 1"));
  // A delay of 0.5 seconds is 30 steps: after 29 the champion is still there, after 31 it is gone.
  Step(29);
  EXPECT_THAT(TakeEvents(champion.get()), Not(Contains("destroyed")));
  Step(2);
  EXPECT_THAT(TakeEvents(champion.get()), Contains("destroyed"));
}

TEST_F(AttackTest, AShieldTakesItsShareOfOneHit) {
  BattleEntity* player = SpawnPlayer("");
  player->BroadCastEvent(ReduceDamage{0.3f});
  player->BroadCastEvent(ReduceDamage{0.9f});  // one already waits
  player->BroadCastEvent(Damaged{10, false, -1});
  // Only the first shield counts: 10 x 0.7 takes 7, where a shield of 0.9 would have let 1
  // through.
  EXPECT_EQ(player->GetAttackeeComp()->GetHp(), 93);
  player->BroadCastEvent(Damaged{10, false, -1});
  // The full 10 get through, so the second shield was dropped and not kept for a later hit.
  EXPECT_EQ(player->GetAttackeeComp()->GetHp(), 83);
}

}  // namespace
