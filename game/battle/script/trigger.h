#pragma once

#include <memory>
#include <vector>

#include "game/battle/entity/battle_component.h"

class BattleTriggerComp;

// Something that must hold before a trigger fires.
class BattleBaseCondition : public BattleObject {
 public:
  BattleBaseCondition(BattleEntity* entity, BattleTriggerComp* trigger)
      : BattleObject(entity), trigger_(trigger) {}

  virtual void Prepare(const TemplateReader& /*data*/) {}
  virtual void Finalize() {}
  virtual int GetType() const = 0;
  virtual void Reset() {}
  virtual void Update(float /*dt*/) {}
  virtual bool Satisfied() const { return satisfied_ != notCondition_; }
  virtual void SatisfiedClear() { satisfied_ = false; }

  void SetNotCondition(bool negated) { notCondition_ = negated; }

 protected:
  BattleTriggerComp* GetTrigger() const { return trigger_; }
  bool satisfied_ = false;

 private:
  BattleTriggerComp* trigger_;
  bool notCondition_ = false;
};

// Something that a trigger does when it fires.
class BattleBaseAction : public BattleObject {
 public:
  using BattleObject::BattleObject;
  virtual void Prepare(const TemplateReader& /*data*/) {}
  virtual void Finalize() {}
  virtual int GetType() const = 0;
  virtual void DoAction() = 0;
};

// One rule of an entity's script: when its conditions hold, its actions run.
class BattleTriggerComp : public BattleObject {
 public:
  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void Update(float dt);  // conditions that wait for an event also call it, with 0
  void Finalize();
  void NotifyConditionSatisfied();
  void Reset();

  bool IsFired() const { return fired_; }
  const std::vector<std::unique_ptr<BattleBaseAction>>& GetActionList() const { return actions_; }

 private:
  std::vector<std::unique_ptr<BattleBaseAction>> actions_;
  bool fired_ = false;
};

// All triggers of an entity ("trigger_list"), in the order of the data.
class BattleTriggerList : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void Finalize() override;

  const std::vector<std::unique_ptr<BattleTriggerComp>>& GetTriggers() const { return triggers_; }

 private:
  std::vector<std::unique_ptr<BattleTriggerComp>> triggers_;
};
