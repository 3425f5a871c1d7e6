/*
 * Declares a group of conditions that is itself a condition, so groups can nest. It owns its
 * members and passes preparation, resets and updates on to them.
 */
#pragma once

#include <memory>
#include <vector>

#include "game/battle/script/condition.h"

// Conditions of which all must hold ("and"), or one ("or").
class BattleAndOrOperator : public BattleBaseCondition {
 public:
  enum Kind { kAnd, kOr };

  BattleAndOrOperator(BattleEntity* entity, BattleTriggerComp* trigger, Kind kind)
      : BattleBaseCondition(entity, trigger), kind_(kind) {}
  void Prepare(const TemplateReader& data) override;
  void Reset() override;
  void Update(float dt) override;
  // Keeps a nested group running after an earlier member of an "and" has failed.
  bool IsUpdatedAlways() const override { return true; }
  Scope GetScope() const override { return scope_; }

 private:
  void Append(std::unique_ptr<BattleBaseCondition> condition, const TemplateReader& data);
  bool HasLeftScope() const;

  Kind kind_;
  Scope scope_ = Scope::kInBattle;
  std::vector<std::unique_ptr<BattleBaseCondition>> conditions_;
};
