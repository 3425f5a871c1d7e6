#pragma once

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/factory_by_name.h"
#include "game/battle/entity/template_reader.h"

class BattleTriggerComp;

// Something that must hold before a trigger fires. A trigger asks it and clears its answer in every
// evaluation: one that tests the battle answers anew in Update, one that waits for an event has the trigger
// evaluated when it comes.
class BattleBaseCondition : public BattleObject {
 public:
  BattleBaseCondition(BattleEntity* entity, BattleTriggerComp* trigger)
      : BattleObject(entity), trigger_(trigger) {}

  virtual void Prepare(const TemplateReader& /*data*/) {}
  virtual void Reset() {}
  virtual void Update(float /*dt*/) {}
  virtual bool Satisfied() const { return satisfied_ != notCondition_; }
  void SatisfiedClear() { satisfied_ = false; }
  void SetNotCondition(bool negated) { notCondition_ = negated; }

  // It goes on beside others that do not hold.
  virtual bool IsUpdatedAlways() const { return false; }
  // Whether a group with it counts only while its entity is in the battle; unless it says so, it leaves that
  // to the others.
  enum class Scope { kAny, kInBattle, kBeyond };
  virtual Scope GetScope() const { return Scope::kAny; }

 protected:
  BattleTriggerComp* GetTrigger() const { return trigger_; }
  void SatisfyNow();  // the trigger is evaluated at once

  bool satisfied_ = false;

 private:
  BattleTriggerComp* trigger_;
  bool notCondition_ = false;
};

// Every "type" of a "condition" element.
using BattleConditionFactory = FactoryByName<BattleBaseCondition, BattleEntity*, BattleTriggerComp*>;
BattleConditionFactory& GetConditionFactory();
void RegisterConditions();
