#pragma once

#include "game/battle/entity/entity_control.h"

// What the ship fires all the time. The shots come from the weapon's spawners; this switches them on and off.
class BattleBasicWeapon : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  bool isPowerUp_ = false;
};
