#pragma once

#include <array>
#include <limits>
#include <vector>

#include "game/battle/entity/battle_component.h"

class BattleAttackeeComp;

// What hurts others: the hits of a shot, a skill, or a monster that is touched.
class BattleAttackerComp : public BattleComponent {
 public:
  explicit BattleAttackerComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  bool CanAttack(const BattleAttackeeComp* target) const;
  void Attack(BattleAttackeeComp* target);
  // The target can't be hit again for a while.
  void WriteCoolTime(const BattleAttackeeComp* target);

  int GetGroup() const { return group_; }  // -1: attacks for itself
  int GetLastAttackEntityId() const { return lastAttackEntityId_; }

 private:
  struct CoolTime {
    int entityId;  // never comes again, unlike an address
    float seconds;
  };

  void ReadAbilities();
  void ApplyCardGrade();
  int GetAgentDamage() const;
  float GetCardMultiplier() const;
  int ComputeDamage(const BattleAttackeeComp& target, float multiplier) const;
  int Hurt(BattleEntity* target, int damage);
  void Chill(BattleEntity* target) const;
  void Ignite(BattleEntity* target, int damage) const;

  int damage_ = 0;
  float percentDamage_ = 0;  // of the most that the target bears
  float damageInterval_ = std::numeric_limits<float>::max();
  float globalDamageInterval_ = 0, globalTimer_ = 0;  // after a hit it hurts nobody for a while
  bool damagedOnAttack_ = false, destroyedOnAttack_ = false;
  float freezingTime_ = 0, freezingPower_ = 1;
  float burnTime_ = 0;
  int burnDamage_ = 0, burnSuperposition_ = 0;
  float superpositionDamageRate_ = 0, burningTargetDamageRate_ = 0, basicAttackDamageRate_ = 0;
  int group_ = -1, lastAttackEntityId_ = -1;
  bool active_ = true;
  std::vector<CoolTime> coolTimes_;
};

// What can be hurt, and how much it bears.
class BattleAttackeeComp : public BattleComponent {
 public:
  explicit BattleAttackeeComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  bool CanBeAttacked() const;
  int GetHp() const { return hp_; }
  int GetHpMax() const { return hpMax_; }
  float GetHpRate() const;
  float GetPercentDamageResist() const { return percentDamageResist_; }
  // Factors on damage by fire, water and light cards and by anything else
  const std::array<float, 4>& GetRateOfDamageTakenBySkill() const { return skillDamageRates_; }
  // The share of the next hit that a shield takes. The coordinator hears of a hit while this still holds.
  float GetDamageReduction() const { return damageReduction_; }
  bool IsStealth() const { return stealth_; }

 private:
  void ReadHp(const TemplateReader& data);
  void Suffer(int damage);
  void ReachZero();
  void Recover(const RecoverHp& recovery);

  std::array<float, 4> skillDamageRates_ = {1, 1, 1, 1};
  int hp_ = 0, hpMax_ = 0;
  float percentDamageResist_ = 0;
  float destroyDelay_ = 0, zeroHpTime_ = 0;
  float damageReduction_ = 0;
  bool active_ = true, stealth_ = false;
};
