#pragma once

#include "game/battle/entity/battle_component.h"

// An entity that can be frozen: its whole time passes more slowly.
class BattleFreezeComp : public BattleComponent {
 public:
  explicit BattleFreezeComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  bool IsActive() const { return remaining_ > 0; }
  void AdjustDeltaTime(float& dt) const { dt *= slowFactor_; }

 private:
  float resistanceRate_ = 0, slowFactor_ = 1, remaining_ = 0;
};
