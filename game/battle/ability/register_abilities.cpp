/*
 * Connects the type names in the data with the classes that carry them out. RegisterAbilities
 * enters the ability component in the component factory and a maker for each ability type in
 * Factory, and has to run before the first entity prepares its abilities.
 */
#include "game/battle/ability/ability.h"
#include "game/battle/ability/loot_abilities.h"
#include "game/battle/battle_rooms.h"

using namespace Battle::Ability;

namespace {

// Rate wants its type as a third constructor argument, but a maker gets only the entity and the
// skill type. Each instantiation fixes the type, so one class can serve several names.
template <Type type>
std::unique_ptr<Base> MakeRate(BattleEntity* entity, BattleSkillType::Define skillType) {
  return std::make_unique<Rate>(entity, skillType, type);
}

}  // namespace

void RegisterAbilities() {
  GetComponentFactory().Add<Component>("ability_list");

  // The strings are matched against the "type" of an "ability" element. After a change to one of
  // them, entries with the old name make no ability and Component::Add skips them.
  auto& makers = Factory::GetMakers();
  makers.Add<AttackDamageIncreaseInDuration>("basic_attack_damage_increase");
  makers.Add<BurnDamageIncreaser>("burn_damage_increaser");
  makers.Add<SuperPositionBurnAttack>("superposition_burn_attack");
  makers.Add<AttackDamageIncreaseToBurnAttackee>("add_damage_to_burning_entity");
  makers.Add<BurnDeathSpawnDamageIncrease>("burn_death_spawn_damage_increase");
  makers.Add<FreezingMoveSlowEffectStronger>("freezing_move_slow_effect_stronger");
  makers.Add<FreezeDeathSpawnDamageIncrease>("freeze_death_spawn_damage_increase");
  makers.Add<LightAccumDamageIncrease>("light_accum_damage_increase");
  makers.Add<LightAccumSpawnCoolTimeDecrease>("light_accum_spawn_cooltime_decrease");
  makers.Add<LightAccumSpawnDamageConditionDecrease>("light_accum_spawn_damage_condition_decrease");
  makers.Add<DamageReduceShield>("damage_reduce_shield");
  makers.Add<ManaRecovery>("mana_recovery");
  makers.Add<SkillRepeatSpawner>("random_skill_repeat_spawn_count");
  makers.Add<VariableModifier>("var");
  // Both names make the same class and differ only in the type that GetType should tell apart.
  makers.Add("projectile_speed", MakeRate<kProjectileSpeed>);
  makers.Add("projectile_life_time", MakeRate<kProjectileLifeTime>);
  makers.Add<Probability>("boomerang_refire_probability");
  makers.Add<MaxComboModifier>("max_combo");
  makers.Add<SpanwerDelayDecrease>("spawner_delay_decrease");
  makers.Add<HorizonTrackerDataSet>("horizon_tracker_data_change");
  makers.Add<SpawnerDataChanger>("spawner_data_change");
  makers.Add<SimpleSkillSpawnerChanger>("simple_skill_spawn_data_change");
  makers.Add<LaserDataChanger>("laser_data_change");
  makers.Add<ProjectileDataChanger>("projectile_data_change");
  makers.Add<CloudAttackTrigger>("cloud_attack_trigger");
  makers.Add<BoomerangFastTurnOnAttackModifier>("boomerang_fast_turn_on_attack_probability");
  makers.Add<CloudLifeTimeChange>("cloud_life_time_change");
}
