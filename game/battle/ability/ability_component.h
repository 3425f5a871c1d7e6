#pragma once

#include <map>
#include <memory>
#include <vector>

#include "game/battle/battle_init_data.h"
#include "game/battle/entity/battle_component.h"

namespace Battle::Ability {

// What an ability of a magic stone changes, with its name in the data.
enum Type : int {
  kBasicAttackDamageIncrease = 0,               // "basic_attack_damage_increase"
  kBurnDamageIncreaser = 1,                     // "burn_damage_increaser"
  kSuperPositionBurnAttack = 2,                 // "superposition_burn_attack"
  kAddDamageToBurningEntity = 3,                // "add_damage_to_burning_entity"
  kBurnDeathSpawnDamageIncrease = 4,            // "burn_death_spawn_damage_increase"
  kFreezingMoveSlowEffectStronger = 5,          // "freezing_move_slow_effect_stronger"
  kFreezeDeathSpawnDamageIncrease = 6,          // "freeze_death_spawn_damage_increase"
  kLightAccumDamageIncrease = 7,                // "light_accum_damage_increase"
  kLightAccumSpawnCoolTimeDecrease = 8,         // "light_accum_spawn_cooltime_decrease"
  kLightAccumSpawnDamageConditionDecrease = 9,  // "light_accum_spawn_damage_condition_decrease"
  kDamageReduceShield = 10,                     // "damage_reduce_shield"
  kManaRecovery = 11,                           // "mana_recovery"
  kRandomSkillRepeatSpawnCount = 12,            // "random_skill_repeat_spawn_count"
  kVariable = 13,                               // "var"
  kProjectileSpeed = 14,                        // "projectile_speed"
  kProjectileLifeTime = 15,                     // "projectile_life_time"
  kBoomerangRefireProbability = 16,             // "boomerang_refire_probability"
  kMaxCombo = 17,                               // "max_combo"
  kSpawnerDelayDecrease = 18,                   // "spawner_delay_decrease"
  kHorizonTrackerDataChange = 19,               // "horizon_tracker_data_change"
  kSpawnerDataChange = 20,                      // "spawner_data_change"
  kSimpleSkillSpawnDataChange = 21,             // "simple_skill_spawn_data_change"
  kLaserDataChange = 22,                        // "laser_data_change"
  kProjectileDataChange = 23,                   // "projectile_data_change"
  kCloudAttackTrigger = 24,                     // "cloud_attack_trigger"
  kBoomerangFastTurnOnAttackProbability = 25,   // "boomerang_fast_turn_on_attack_probability"
  kCloudLifeTimeChange = 26,                    // "cloud_life_time_change"
};

// Reads an "ability" element. Float, Int and Rate also know the words "value1" and "value2": these stand for
// what the player's magic stone rolled.
class AbilityGet : public TemplateReader {
 public:
  AbilityGet(const BattleMagicStoneData::Ability& stone, const TemplateReader& data)
      : TemplateReader(data), stone_(stone) {}

  float Float(const char* name) const;
  int Int(const char* name) const;
  float Rate(const char* name) const;  // a share of 1: stones roll percentages, the data writes shares
  std::vector<int> Indices(const char* name) const;  // numbers with commas between them
  const float* FindRolled(const char* name) const;   // none where the data has a value of its own

 private:
  const BattleMagicStoneData::Ability& stone_;
};

// One ability at work on an entity. Most only hold numbers, which the owner of the rule reads when it
// prepares itself.
class Base : public BattleObject {
 public:
  Base(BattleEntity* entity, BattleSkillType::Define skillType)
      : BattleObject(entity), skillType_(skillType) {}

  virtual void Prepare(const AbilityGet& /*data*/) {}
  virtual void Finalize() {}
  virtual void Update(float /*dt*/) {}
  virtual Type GetType() const = 0;

  BattleSkillType::Define GetSkillType() const { return skillType_; }

 private:
  BattleSkillType::Define skillType_;
};

// The magic-stone abilities that count for an entity. Every entity has this component; it is prepared before
// all others.
class Component : public BattleComponent {
 public:
  using List = std::vector<std::unique_ptr<Base>>;

  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void Finalize() override;

  // Those of one card; none when there are none. Readers pass their own entity's skill type.
  const List* Get(BattleSkillType::Define skillType, Type type) const;
  // Appends those of all cards, by ascending skill type.
  void Get(Type type, std::vector<Base*>& out) const;

  // What the stone of that card has under this number; none without it.
  static const BattleMagicStoneData::Ability* FindAbilityData(int abilityNo,
                                                              BattleSkillType::Define skillType);

 private:
  void Add(const TemplateReader& entry, BattleSkillType::Define skillType);
  template <class Use>
  void ForEach(Use use) const;

  std::map<BattleSkillType::Define, std::map<Type, List>> abilities_;
};

// Makes abilities by the "type" of their elements.
class Factory {
 public:
  // None for an unknown type.
  static std::unique_ptr<Base> Create(BattleEntity* entity, const BattleMagicStoneData::Ability& stone,
                                      const TemplateReader& data, BattleSkillType::Define skillType);
  static FactoryByName<Base, BattleEntity*, BattleSkillType::Define>& GetMakers();
};

}  // namespace Battle::Ability
