#pragma once

#include <memory>
#include <vector>

#include "game/battle/entity/battle_component.h"
#include "game/battle/script/action.h"
#include "game/battle/script/and_or_operator.h"

// One rule of an entity's script: when its conditions hold, its actions run.
class BattleTriggerComp : public BattleObject {
 public:
  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void Update(float dt);  // conditions that wait for an event also call it, with 0
  void Reset();

  bool IsFired() const { return fired_; }
  const std::vector<std::unique_ptr<BattleBaseAction>>& GetActionList() const { return actions_; }

 private:
  void PrepareConditions(const TemplateReader& data);
  void NotifyConditionSatisfied();
  bool MayFire();

  std::unique_ptr<BattleAndOrOperator> root_;
  std::vector<std::unique_ptr<BattleBaseAction>> actions_;
  bool repeated_ = false;
  float repeatedCoolTime_ = 0, timeSinceFired_ = 0;
  bool fired_ = false;
  // Firings under way, one within the other, and all since something from outside the scripts happened
  int depth_ = 0, count_ = 0, round_ = 0;
};

// All triggers of an entity ("trigger_list"), in the order of the data.
class BattleTriggerList : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;

  const std::vector<std::unique_ptr<BattleTriggerComp>>& GetTriggers() const { return triggers_; }

 private:
  std::vector<std::unique_ptr<BattleTriggerComp>> triggers_;
};
