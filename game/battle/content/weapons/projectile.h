#pragma once

#include <memory>

#include "game/battle/content/weapons/projectile_flight.h"
#include "game/battle/entity/entity_control.h"

// A shot: straight, accelerating, or after the nearest enemy before it.
class BattleProjectile : public BattleEntityControl {
 public:
  explicit BattleProjectile(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 protected:
  // What it shares with its kin
  void PrepareFlight(const TemplateReader& data);

  ProjectileFlight flight_;

 private:
  void ReadTargetRules(const TemplateReader& data);
  void ApplyAbilities();
  bool IsWaitingForTarget() const;
  void Fly(float dt);
  void ResetMoveAngle();

  engine::Vec2 base_;  // where it would be without revolving
  std::unique_ptr<BattleRevolveModule> revolve_;

  bool waitsForTarget_ = false, disappearsWithoutTarget_ = false;
  float waitDelay_ = 0;
  int turnsByHit_ = 0;  // how many hits still send it where it faces
};
