#pragma once

#include "game/battle/combat/finger_follower.h"
#include "game/battle/entity/entity_control.h"

// Follows a finger all over the window, also one that steers the ship already.
class BattleTouchMoveControl : public BattleEntityControl {
 public:
  explicit BattleTouchMoveControl(BattleEntity* entity);
  ~BattleTouchMoveControl() override;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  void OnFingerMoved(engine::Vec2 way);

  Ref<FingerFollower> finger_;
  engine::Vec2 target_;
};
