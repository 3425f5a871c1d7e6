/*
 * Turns an entity by how fast it moves sideways; Prepare takes the first x and rotation, which
 * Update needs to compare with and to start from.
 */
#pragma once

#include "game/app/noise.h"
#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

// Leans into the direction of a sideways flight.
class BattleTiltModule : public BattleObject {
 public:
  static constexpr const char* kElement = "tilt_module";

  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void Update(float dt, engine::Vec2 position);

 private:
  float mostAngle_ = 0, fullSpeed_ = 0, lastX_ = 0;
  SmoothFloat angle_;
};
