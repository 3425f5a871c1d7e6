#pragma once

#include "game/battle/entity/entity_control.h"

// Falls faster and faster. Who shoots at it pushes it aside.
class BattleSlidingWall : public BattleEntityControl {
 public:
  explicit BattleSlidingWall(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  struct Bounds {
    float min, max;
    float Limit(float value) const { return std::min(std::max(value, min), max); }
  };

  float fallSpeed_ = 0, fallAcceleration_ = 0;
  float sideSpeed_ = 0, sideAcceleration_ = 0;
  Bounds sideSpeeds_{}, sideAccelerations_{};
  float push_ = 0, relief_ = 0;  // of the acceleration, by a point of damage and by the second
};
