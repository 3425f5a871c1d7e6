#pragma once

#include <array>
#include <limits>
#include <unordered_map>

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
  int damage_ = 0, burnDamage_ = 0;
  int group_ = -1, lastAttackEntityId_ = -1;
  bool active_ = true;
  std::unordered_map<int, float> coolTimes_;  // by the target's id, which never comes again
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
  bool IsStealth() const { return stealth_; }

 private:
  std::array<float, 4> skillDamageRates_ = {1, 1, 1, 1};
  int hp_ = 0, hpMax_ = 0;
  float percentDamageResist_ = 0;
  bool active_ = true, stealth_ = false;
};
