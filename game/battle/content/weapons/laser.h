#pragma once

#include "game/battle/content/weapons/beam_pulse.h"
#include "game/battle/entity/entity_control.h"

// A beam across the whole window, upright or level. While it charges it only warns.
class BattleLaser : public BattleEntityControl {
 public:
  explicit BattleLaser(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void SetScale(float thickness);
  void FollowMaker();

  BeamPulse pulse_;
  bool isLevel_ = false, isAttached_ = false;
  float tremor_ = 0;  // how far it may stray from its maker
};

// A line between two points that tells where something will come.
class BattleLaserNotifyBy2Point : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  BeamPulse pulse_;
};
