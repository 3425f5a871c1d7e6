#pragma once

#include "game/battle/content/combination/card_combination_agent.h"

// Elementals of one kind collected one after the other make the skills of that element stronger, until none
// came for a while. The display counts them.
class BattleAttackSuperposition : public BattleCardCombinationAgent {
 public:
  explicit BattleAttackSuperposition(const BattleCardCombinationData& data);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
  void Update(float dt) override;

  BattleCardCombinationData::Type GetType() const override;
  float GetAmountOfIncreaseAttackDamage() const override { return count_ * rate_; }

 private:
  void RefreshSuperpositionCount();

  int element_;  // 0 fire, 1 water, 2 light, -1 none
  float rate_, duration_, timeLeft_ = 0;
  int most_, count_ = 0;
};
