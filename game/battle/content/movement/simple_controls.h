#pragma once

#include "game/battle/entity/entity_control.h"

// Only stands there.
class BattleEmptyControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override {}
  void UpdateControl(float) override {}
};

// Leaves when its time is over.
class BattleTimeLimitedControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  float time_ = 0;
};

// Makes what its spawners make, and leaves.
class BattleInstantSpawnControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override {}
  void UpdateControl(float dt) override;

 private:
  bool hasBegun_ = false;
};
