#pragma once

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"
#include "game/battle/entity/nearest_enemy.h"

// A small gun that flies next to an enemy, turns to him, fires, and looks for the next.
class BattleFinFunnel : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  enum State { kEntry, kIdle, kMove, kTurn, kFire, kAfterFire };

  void ChangeState(State state);
  void Idle(float dt);
  void Move();
  void Turn();
  void AdjustIdleTurnSpeed();
  void AdjustFireTurnSpeed();
  bool SearchTarget();
  bool IsValidTarget() const;

  float entryTime_ = 0, moveTime_ = 0, turnTime_ = 0, restTime_ = 0, lifeTime_ = 0;
  float idleTurnSpeed_ = 0;
  float minRadius_ = 0, maxRadius_ = 0;  // how near it goes
  Util::FindNearestEnemyParam search_;

  State state_ = kEntry;
  float elapsed_ = 0, stateTime_ = 0;
  EntityRef target_;
  engine::Vec2 start_, goal_;
  float startAngle_ = 0, turn_ = 0;
};
