#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "game/battle/ability/ability_component.h"

// The abilities that wait to be asked: whoever owns a rule reads their numbers when it prepares itself. What
// they change stands beside their types.
namespace Battle::Ability {

// One with a type of its own.
template <Type type>
struct OfType : Base {
  static constexpr Type kType = type;
  using Base::Base;
  Type GetType() const override { return type; }
};

// -- Only a share: 0.2 is a fifth more, or less
template <Type type>
struct RateOnly : OfType<type> {
  using OfType<type>::OfType;
  void Prepare(const AbilityGet& data) override { rate = data.Rate("rate"); }

  float rate = 0;
};
using BurnDamageIncreaser = RateOnly<kBurnDamageIncreaser>;
using AttackDamageIncreaseToBurnAttackee = RateOnly<kAddDamageToBurningEntity>;
using FreezingMoveSlowEffectStronger = RateOnly<kFreezingMoveSlowEffectStronger>;
using LightAccumDamageIncrease = RateOnly<kLightAccumDamageIncrease>;
using LightAccumSpawnCoolTimeDecrease = RateOnly<kLightAccumSpawnCoolTimeDecrease>;
using LightAccumSpawnDamageConditionDecrease = RateOnly<kLightAccumSpawnDamageConditionDecrease>;

// -- A share that comes with luck
template <Type type>
struct LuckyRate : OfType<type> {
  using OfType<type>::OfType;
  void Prepare(const AbilityGet& data) override {
    probability = data.Rate("probability");
    rate = data.Float("rate");
  }

  float probability = 0, rate = 0;
};
using BurnDeathSpawnDamageIncrease = LuckyRate<kBurnDeathSpawnDamageIncrease>;
using FreezeDeathSpawnDamageIncrease = LuckyRate<kFreezeDeathSpawnDamageIncrease>;

// -- Shots
struct Rate : Base {
  Rate(BattleEntity* entity, BattleSkillType::Define skillType, Type type)
      : Base(entity, skillType), type_(type) {}
  Type GetType() const override { return type_; }
  void Prepare(const AbilityGet& data) override {
    rate = data.Rate("rate");
    if (data.Flag("reduce", true)) rate = -rate;
  }

  float rate = 0;  // speed or life time += itself * rate, once for each ability

 private:
  Type type_;
};

struct ProjectileDataChanger : OfType<kProjectileDataChange> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override;
  std::string GetChangeData(const std::string& key) const;  // "init_speed"; "" when it stays as it is

 private:
  std::map<std::string, std::string> changes_;
};

struct SuperPositionBurnAttack : OfType<kSuperPositionBurnAttack> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override { count = data.Int("count"); }

  int count = 0;  // burns on one target
};

struct HorizonTrackerDataSet : OfType<kHorizonTrackerDataChange> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override { speed = data.Float("speed"); }

  float speed = 0;  // not scaled to the window
};

struct LaserDataChanger : OfType<kLaserDataChange> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override { usePosVariation = data.Flag("use_pos_variation"); }

  bool usePosVariation = false;
};

struct Probability : OfType<kBoomerangRefireProbability> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override { probability = data.Rate("probability"); }

  float probability = 0;
};

struct BoomerangFastTurnOnAttackModifier : OfType<kBoomerangFastTurnOnAttackProbability> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override {
    probability = data.Rate("probability");
    freezeTimeOnAttack = data.Number("freeze_time_on_attack");
  }

  float probability = 0, freezeTimeOnAttack = 0;
};

struct MaxComboModifier : OfType<kMaxCombo> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override {
    probability = data.Rate("probability");
    maxCombo = data.Integer("max_combo");
  }

  float probability = 0;
  int maxCombo = 0;
};

// -- Clouds
struct CloudAttackTrigger : OfType<kCloudAttackTrigger> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override;

  BattleLooteeEffect::Define lootElement = BattleLooteeEffect::kNone;  // strikes when the player collects it
  float probability = 0;
};

struct CloudLifeTimeChange : OfType<kCloudLifeTimeChange> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override {
    probability = data.Rate("probability");
    lifeTime = data.Number("life_time");
  }

  float probability = 0, lifeTime = 0;
};

// -- Spawners of the owner
struct SpanwerDelayDecrease : OfType<kSpawnerDelayDecrease> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override {
    rate = data.Float("rate");
    spawnerIndices = data.Indices("spawner_indices");
  }
  bool IsExistIndex(int index) const { return std::ranges::count(spawnerIndices, index) > 0; }

  float rate = 0;  // percent
  std::vector<int> spawnerIndices;
};

struct SpawnerDataChanger : OfType<kSpawnerDataChange> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override;
  std::string GetChangeData(const std::string& key) const;  // "attach_to_maker"; "" when it stays as it is

  int spawnerIndex = -1;
  std::string entityId;  // what it makes from now on, unless empty

 private:
  std::map<std::string, std::string> changes_;
};

struct SimpleSkillSpawnerChanger : OfType<kSimpleSkillSpawnDataChange> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override {
    exIndices = data.Indices("ex_indices");
    normalIndices = data.Indices("normal_indices");
  }

  std::vector<int> exIndices, normalIndices;  // an empty list changes nothing
};

struct SkillRepeatSpawner : OfType<kRandomSkillRepeatSpawnCount> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override;
  std::vector<int> GetRepeatIndices();  // all spawners, unless the data names some

  float probability = 0;
  int repeatCount = 0;
  bool hasDelayBefore = false;
  float delayBefore = 0;

 private:
  std::vector<int> repeatIndices_;
};

// -- Scripts
struct VariableModifier : OfType<kVariable> {
  using OfType::OfType;
  void Prepare(const AbilityGet& data) override {
    varName_ = data.Text("var_name");
    value_ = data.Float("value");
  }
  bool IsExist(const std::string& name) const { return name == varName_; }
  float GetValue(const std::string& name) const { return IsExist(name) ? value_ : 0; }

  bool used = false;  // whoever applied the value sets it: it counts once

 private:
  std::string varName_;
  float value_ = 0;
};

// -- Asking for them

// Those that change the entity itself, in the order of its data:
//   for (const auto* faster : GetOwn<Rate>(GetEntity(), kProjectileSpeed)) speed += speed * faster->rate;
const Component::List& FindOwn(const BattleEntity* entity, Type type);
template <class T>
std::vector<T*> GetOwn(const BattleEntity* entity, Type type) {
  std::vector<T*> own;
  for (const auto& ability : FindOwn(entity, type)) own.push_back(static_cast<T*>(ability.get()));
  return own;
}
template <class T>
std::vector<T*> GetOwn(const BattleEntity* entity) {
  return GetOwn<T>(entity, T::kType);
}
// The first of them, where only one can count; or none.
template <class T>
T* GetFirstOwn(const BattleEntity* entity) {
  const Component::List& own = FindOwn(entity, T::kType);
  return own.empty() ? nullptr : static_cast<T*>(own.front().get());
}

// Those of all the player's cards, from the fire card's to the friend's; nobody's without a player.
const std::vector<Base*>& FindOfPlayer(Type type);  // lasts until the next call
template <class T, class Use>
void ForEachOfPlayer(Use use) {
  for (const Base* ability : FindOfPlayer(T::kType)) use(static_cast<const T&>(*ability));
}

}  // namespace Battle::Ability
