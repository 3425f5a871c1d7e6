#pragma once

#include "game/battle/ability/ability_component.h"

namespace Battle::Ability {

// What charges a card; the friend's card has an element of its own. kNone without a card.
BattleLooteeEffect::Define GetElementOf(BattleSkillType::Define skillType);

// Acts by itself when the player collects something of its card's element.
class LootAbility : public Base {
 public:
  LootAbility(BattleEntity* entity, BattleSkillType::Define skillType);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  virtual void OnLooted(float amount) = 0;
};

// For a while, the player's basic shots hit harder.
class AttackDamageIncreaseInDuration : public LootAbility {
 public:
  static constexpr Type kType = kBasicAttackDamageIncrease;
  using LootAbility::LootAbility;
  Type GetType() const override { return kType; }
  void Prepare(const AbilityGet& data) override;
  void Update(float dt) override;
  bool IsActive() const { return remaining_ > 0; }

  float rate = 0;

 private:
  void OnLooted(float amount) override;

  float duration_ = 0, remaining_ = 0;
};

// The player's next hit costs less.
class DamageReduceShield : public LootAbility {
 public:
  using LootAbility::LootAbility;
  Type GetType() const override { return kDamageReduceShield; }
  void Prepare(const AbilityGet& data) override;

 private:
  void OnLooted(float amount) override;

  float rate_ = 0;
};

// Fills the play gauge a little.
class ManaRecovery : public LootAbility {
 public:
  using LootAbility::LootAbility;
  Type GetType() const override { return kManaRecovery; }
  void Prepare(const AbilityGet& data) override;

 private:
  void OnLooted(float amount) override;

  float seconds_ = 0;
};

}  // namespace Battle::Ability
