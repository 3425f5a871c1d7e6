/*
 * Checks how the ability entries of an entity template turn into ability objects, and how some of
 * these act when the player collects loot. The tests first hand the playground cards with rolled
 * values, then spawn an entity whose entries refer to those rolls by number. The abilities are
 * read back from the entity itself or through the player, depending on where an entry belongs.
 * Loot is sent as an event to the player, and its effects show in the recorded events and in
 * CommonVars.
 */
#include "game/battle/ability/ability.h"

#include "game/app/common_vars.h"
#include "game/battle/ability/loot_abilities.h"
#include "tests/battle/battle_stage.h"

namespace {

using namespace Battle::Ability;
using testing::ElementsAre;
using testing::IsEmpty;

class AbilityTest : public BattleStage {
 protected:
  // Each card gets one ability with the number 7, so entries with index="7" find it and those with
  // index="8" find nothing. The two values are what "value1" and "value2" in an entry stand for.
  void GiveCard(BattleSkillType::Define skillType, float value1, float value2 = 0) {
    BattleCardSkillData card;
    card.skill_type = skillType;
    card.abilities = {{.ability_no = 7, .value1 = value1, .value2 = value2, .skill_type = skillType}};
    GetPlayground()->SetAbilityList(card);
  }
  // The skill type ties an attack to its card: without one, the entries that ask for a card's
  // ability yield nothing.
  BattleEntity* SpawnWith(const std::string& category, const std::string& abilities,
                          BattleSkillType::Define skillType = BattleSkillType::kNone) {
    return Spawn("<entity_template control_class='empty_control' category='" + category + "'><ability_list>" +
                     abilities + "</ability_list></entity_template>",
                 {.skillType = skillType});
  }
  // Works for any ability type with a rate member and keeps the order of the entries, which the
  // comparisons rely on.
  template <class T>
  static std::vector<float> GetRates(const std::vector<T*>& abilities) {
    std::vector<float> rates;
    for (const T* ability : abilities) rates.push_back(ability->rate);
    return rates;
  }
};

// For the fire shot just the fire card counts. Its 20 becomes the rate 0.2, negative because
// reduce is not switched off, while the written 0.5 is taken as it stands. Index 8 and the unknown
// type add nothing.
TEST_F(AbilityTest, AnEntryCountsForTheCardsThatHaveIt) {
  GiveCard(BattleSkillType::kFireCard, 20);
  GiveCard(BattleSkillType::kFriendLightCard, 40);
  const std::string entries = R"(
      <ability index="7" type="projectile_speed" rate="value1"/>
      <ability index="7" type="projectile_speed" rate="0.5" reduce="false"/>
      <ability index="8" type="projectile_speed" rate="9"/>
      <ability index="7" type="unheard_of"/>
      <ability index="7" property="normal" type="burn_damage_increaser" rate="value1"/>
      <ability index="7" type="projectile_life_time" rate="0.1"/>)";
  BattleEntity* shot = SpawnWith("player_attack", entries, BattleSkillType::kFireCard);
  EXPECT_THAT(GetRates(GetOwn<Rate>(shot, kProjectileSpeed)), ElementsAre(-0.2f, 0.5f));
  EXPECT_THAT(GetOwn<Rate>(shot, kProjectileLifeTime), IsEmpty());  // the player's entry ends the list
  EXPECT_EQ(GetFirstOwn<BurnDamageIncreaser>(shot), nullptr);
  EXPECT_THAT(GetOwn<Rate>(SpawnWith("player_attack", entries), kProjectileSpeed), IsEmpty());

  // The player gets the entry with property="normal" once for each card that has ability 7, so the
  // rolls 20 and 40 give 0.2 and 0.4.
  SpawnWith("player", entries);
  std::vector<float> rates;
  ForEachOfPlayer<BurnDamageIncreaser>([&](const auto& ability) { rates.push_back(ability.rate); });
  EXPECT_THAT(rates, ElementsAre(0.2f, 0.4f));
}

TEST_F(AbilityTest, ReadsNumbersAndWhatTheStoneRolled) {
  GiveCard(BattleSkillType::kWaterCard, 15, 350);
  BattleEntity* skill = SpawnWith("player_attack", R"(
      <ability index="7" type="random_skill_repeat_spawn_count" probability="value1" repeat_count="value2"/>
      <ability index="7" type="projectile_data_change" init_speed="value2"/>
      <ability index="7" type="projectile_data_change" init_speed="400"/>
      <ability index="7" type="spawner_data_change" attach_to_maker="false"/>
      <ability index="7" type="spawner_delay_decrease" rate="value1" spawner_indices="1, 3"/>
      <ability index="7" type="cloud_attack_trigger" loot_element_type="friend" probability="value1"/>
      <ability index="7" type="var" var_name="count" value="value2"/>)",
                                  BattleSkillType::kWaterCard);
  auto* repeat = GetFirstOwn<SkillRepeatSpawner>(skill);
  // Rolled percentages become fractions here, 15 to 0.15, while the repeat count keeps the rolled
  // 350 unchanged.
  EXPECT_EQ(repeat->probability, 0.15f);
  EXPECT_EQ(repeat->repeatCount, 350);
  EXPECT_FALSE(repeat->hasDelayBefore);
  const auto shots = GetOwn<ProjectileDataChanger>(skill);
  // A rolled value is turned into text with six decimals, but a value written in the entry keeps
  // its own text. A key that was not given yields an empty string.
  EXPECT_EQ(shots[0]->GetChangeData("init_speed"), "350.000000");
  EXPECT_EQ(shots[1]->GetChangeData("init_speed"), "400");
  EXPECT_EQ(shots[1]->GetChangeData("speed"), "");
  const auto* spawner = GetFirstOwn<SpawnerDataChanger>(skill);
  // Without a spawner index in the entry the ability holds -1.
  EXPECT_EQ(spawner->spawnerIndex, -1);
  EXPECT_EQ(spawner->GetChangeData("attach_to_maker"), "false");
  const auto* delay = GetFirstOwn<SpanwerDelayDecrease>(skill);
  // Unlike the probability above, this rate stays at the rolled 15 and is not divided by 100.
  EXPECT_EQ(delay->rate, 15);
  EXPECT_TRUE(delay->IsExistIndex(3));
  EXPECT_FALSE(delay->IsExistIndex(2));
  EXPECT_EQ(GetFirstOwn<CloudAttackTrigger>(skill)->lootElement, BattleLooteeEffect::kFriendElemental);
  EXPECT_EQ(GetFirstOwn<VariableModifier>(skill)->GetValue("count"), 350);
  EXPECT_EQ(GetFirstOwn<VariableModifier>(skill)->GetValue("other"), 0);
}

TEST_F(AbilityTest, SomeActWhenThePlayerCollectsTheirElement) {
  GiveCard(BattleSkillType::kFireCard, 20);
  GiveCard(BattleSkillType::kFriendWaterCard, 10);
  BattleEntity* player = SpawnWith("player", R"(
      <ability index="7" property="normal" type="basic_attack_damage_increase" rate="value1" duration="2"/>
      <ability index="7" property="normal" type="damage_reduce_shield" rate="value1"/>
      <ability index="7" property="normal" type="mana_recovery" amount="6"/>)");
  // IsActive is added up as 0 or 1, so the result is the number of cards whose increase is
  // running.
  const auto countActive = [] {
    int count = 0;
    ForEachOfPlayer<AttackDamageIncreaseInDuration>(
        [&](const auto& ability) { count += ability.IsActive(); });
    return count;
  };
  CommonVars::SetFloat(CommonVars::kPhaseSetPlayTime, 60);
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0.95f);
  CommonVars::SetFloat(CommonVars::kExtraGaugeTime, 0);
  TakeEvents(player);

  // No card has the light element, so the loot itself is the single event and no ability answers.
  player->BroadCastEvent(Looted{BattleLooteeEffect::kLightElemental, 2, 0.5f});
  EXPECT_THAT(TakeEvents(player), ElementsAre("looted 2 2"));
  player->BroadCastEvent(Looted{BattleLooteeEffect::kFireElemental, 1, 0.5f});  // an ordinary one
  EXPECT_THAT(TakeEvents(player), ElementsAre("looted 0 1"));
  // The fire card's increase runs now. Its shield did not act on this loot, or a "reduce damage"
  // event would have followed.
  EXPECT_EQ(countActive(), 1);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kAttackIncreaseTime), 2);

  // The friend card answers with its shield, which is the second event. Its 6 seconds of mana are
  // 0.1 of the 60-second gauge: 0.95 + 0.1 passes 1, so the gauge stops there and the surplus 0.05
  // becomes 3 seconds of extra time.
  player->BroadCastEvent(Looted{BattleLooteeEffect::kFriendElemental, 2, 0.5f});
  EXPECT_EQ(TakeEvents(player).size(), 2u);
  EXPECT_EQ(countActive(), 2);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kPlayGauge), 1);
  EXPECT_NEAR(CommonVars::GetFloat(CommonVars::kExtraGaugeTime), 3, 1e-3);
  // Two seconds are 120 steps at 60 steps a second; one more makes sure that both increases have
  // run out.
  Step(121);
  EXPECT_EQ(countActive(), 0);
}

}  // namespace
