#pragma once

#include "game/battle/content/movement/entrance_module.h"
#include "game/battle/entity/entity_control.h"

// Comes in, and stays where its way ends.
class BattleEntranceControl : public BattleEntityControl {
 public:
  explicit BattleEntranceControl(BattleEntity* entity) : BattleEntityControl(entity), entrance_(entity) {}
  void Prepare() override;
  void UpdateControl(float dt) override;

 protected:
  BattleEntranceModule entrance_;
};

// The same, to a place of the window.
class BattlePlaceControl : public BattleEntranceControl {
 public:
  using BattleEntranceControl::BattleEntranceControl;
  void Prepare() override;
};

// Is thrown to a place of the window.
class BattleParabolicPlaceControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  engine::Vec2 start_, target_;
  float gravity_ = 0, duration_ = 0;
};

// Stays on a line that divides the window's width.
class BattleHorizontalPlacer : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  float x_ = 0;
};

// The same for the height.
class BattleVerticalPlacer : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  float y_ = 0;
};
