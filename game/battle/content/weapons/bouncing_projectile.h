#pragma once

#include "game/battle/entity/entity_control.h"

// Flies straight, bounces once off an edge of the window, and then falls out of it.
class BattleBouncingProjectile : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  void Fly(float dt);
  void Fall(float dt);

  float radius_ = 0;
  engine::Vec2 velocity_, fallAcceleration_;
  bool slowsAtBounce_ = false, hasBounced_ = false, toRight_ = false;
};
