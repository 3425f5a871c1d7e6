#pragma once

#include "game/battle/entity/entity_control.h"

// Flies straight to a spot, in a set time.
class BattleTargetSpotMoveControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  engine::Vec2 start_, spot_;
  float moveTime_ = 0, timer_ = 0;
  bool keepsRotation_ = false, endsThere_ = false;
};
