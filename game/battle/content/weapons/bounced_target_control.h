#pragma once

#include <optional>
#include <string>

#include "game/battle/content/weapons/flight_law.h"
#include "game/battle/entity/entity_control.h"

// A shot that jumps from enemy to enemy.
class BattleBouncedTargetControl : public BattleEntityControl {
 public:
  explicit BattleBouncedTargetControl(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  BattleEntity* GetValidTarget() const;
  void SearchTarget();
  bool HasReached(engine::Vec2 point) const;
  void Bounce();

  FlightLaw flight_;
  int bounceCount_ = 0, maxBounceCount_ = 0;
  float maxDistance_ = 0;  // from the third target on
  std::string spawnedAtHit_;

  std::optional<engine::Vec2> hitPoint_;  // where the target was last
  bool hasHitTarget_ = false, seeksFirst_ = true;
};
