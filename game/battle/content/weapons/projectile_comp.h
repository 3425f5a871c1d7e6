#pragma once

#include "game/battle/content/movement/move_component.h"
#include "game/battle/content/weapons/projectile_flight.h"

// Flies like a projectile, as one of an entity's ways to move.
class BattleProjectileComp : public BattleMoveControl {
 public:
  explicit BattleProjectileComp(BattleEntity* entity) : BattleMoveControl(entity), flight_(entity) {}
  void Prepare(const TemplateReader& data) override { flight_.Prepare(data); }
  void Update(float dt) override;
  BattleMoveControlType::Define GetType() const override { return BattleMoveControlType::kProjectile; }

 private:
  ProjectileFlight flight_;
};
