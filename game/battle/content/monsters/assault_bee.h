#pragma once

#include "game/app/noise.h"
#include "game/battle/content/movement/entrance_module.h"
#include "game/battle/content/movement/tilt_module.h"
#include "game/battle/entity/entity_control.h"

// Comes in, weaves to and fro, draws back trembling, and dives at the player.
class BattleAssaultBee : public BattleEntityControl {
 public:
  explicit BattleAssaultBee(BattleEntity* entity)
      : BattleEntityControl(entity), entrance_(entity), tilt_(entity) {}
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  enum State { kEnter, kWeave, kDrawBack, kAssault };

  bool ChangeState();
  void Weave(float dt);
  void DrawBack(float dt);
  void Assault(float dt);
  void Tilt(float dt);

  BattleEntranceModule entrance_;
  BattleTiltModule tilt_;
  float weaveTime_ = 0, weaveSpeed_ = 0, drawBackTime_ = 0;
  int weaveLegs_ = 0;
  float maxSpeed_ = 0, acceleration_ = 0, turnSpeed_ = 0;
  float lean_ = 0;  // degrees, to the side that it favours

  State state_ = kEnter;
  float timer_ = 0, speed_ = 0, heading_ = 180;
  float away_ = 1;  // -1 left, 1 right: where it came from
  SmoothFloat rotation_;
  Noise1DGenerator tremor_;
};
