#pragma once

#include "game/battle/entity/entity_control.h"

// Snakes down the window in even waves, always at the same speed, with its head first.
class BattleTwistingMonster : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  void UpdatePosRot(float dt);
  float GetWave(float depth) const;  // radians

  float speed_ = 0, waveLength_ = 0, lifeTime_ = 0, timer_ = 0;
  bool beginsLeft_ = false;
  engine::Vec2 start_;
};
