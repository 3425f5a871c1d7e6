/*
 * Works out the sideways speed from two successive x positions and eases the entity's rotation
 * towards a matching angle.
 */
#include "game/battle/content/movement/tilt_module.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"

void BattleTiltModule::Prepare(const TemplateReader& data) {
  mostAngle_ = data.Number("tilt_angle");
  fullSpeed_ = data.Number("tile_max_speed");
  lastX_ = GetEntity()->GetPositionX();
  angle_.SetSpeed(data.Number("smooth_speed"));
  angle_.SetCurValue(GetEntity()->GetRotation());
}

void BattleTiltModule::Update(float dt, engine::Vec2 position) {
  // lastX_ stays as it was, so the way counts in the next frame that takes time.
  if (dt <= 0) return;
  // At a full speed of 200, 5 units in 0.05 seconds make 100, thus half the angle.
  const float share = Ratio((position.x - lastX_) / dt, fullSpeed_, 0);
  lastX_ = position.x;
  angle_.SetTargetValue(std::clamp(share, -1.f, 1.f) * mostAngle_);
  angle_.Update(dt);
  GetEntity()->SetRotation(angle_.GetCurValue());
}
