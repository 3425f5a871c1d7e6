#pragma once

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"

// What falls from above, once the line that warned of it is gone.
class BattleFalling : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;

 protected:
  void Warn(const TemplateReader& data);
  bool IsWarning() const { return static_cast<bool>(warning_); }

 private:
  EntityRef warning_;
};

// Falls evenly.
class BattleMeteor : public BattleFalling {
 public:
  using BattleFalling::BattleFalling;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  float speed_ = 0;
  bool isFalling_ = false;
};

// Bounces off the window's lower edge.
class BattleDropRemon : public BattleFalling {
 public:
  using BattleFalling::BattleFalling;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  enum State { kWaiting, kFalling, kBouncing };

  State state_ = kWaiting;
  float radius_ = 0, speed_ = 0, bounceSpeed_ = 0, bounceAcceleration_ = 0;  // upwards
};
