/*
 * Declares a control that steers an entity by an enemy: FindTarget hands out the entity to follow,
 * and speed_, x_ and smoothX_ persist from frame to frame.
 */
#pragma once

#include "game/app/noise.h"
#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/nearest_enemy.h"

// Keeps below or above the nearest enemy.
class BattleHorizontalTracker : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  const BattleEntity* FindTarget();

  Util::FindNearestEnemyParam search_;
  bool tracksPlayer_ = false, skipsBelow_ = false, isSmooth_ = false;
  float speed_ = 0, x_ = 0;
  SmoothFloat smoothX_;
};
