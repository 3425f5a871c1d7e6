#pragma once

#include <string>

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"

// Flies to the player, or to another entity, and does something near it.
class BattleFollowTargetControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  void OnNear();

  EntityRef target_;
  float speed_ = 0, approachDistance_ = 0;
  bool keepsRotation_ = false, disappearsNear_ = false;
  std::string spawnedNear_;
};
