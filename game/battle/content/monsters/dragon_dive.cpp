/*
 * Works out the next height of a dive, frame by frame, while the caller keeps the height itself.
 * The speeds grow from call to call, so BeginFall or BeginClimb must come before each new way.
 */
#include "game/battle/content/monsters/dragon_dive.h"

#include <algorithm>

#include "game/battle/entity/battle_math.h"

void DragonDive::Prepare(const TemplateReader& data) {
  preparation = data.Number("prepare_rush_duration");
  fallInitSpeed_ = data.Length("rush_init_speed");
  fallAcceleration_ = data.Length("rush_acceleration");
  bottomY_ = data.FromTop("rush_pos_y_inv");
  climbInitSpeed_ = data.Length("return_init_speed");
  climbAcceleration_ = data.Length("return_acceleration");
}

float DragonDive::Fall(float y, float dt) {
  fallSpeed_ += dt * fallAcceleration_;
  return std::max(bottomY_, y - dt * fallSpeed_);
}

// Evenly faster at first; near home it glides.
float DragonDive::Climb(float y, float homeY, float dt, float leastStep) {
  climbSpeed_ += dt * climbAcceleration_;
  const float step = dt * climbSpeed_;
  // Halves the rest of the way every half second, whatever the frame rate.
  const float glide = homeY > y ? (homeY - y) * (1 - std::pow(0.5f, 2 * dt)) : 0;
  // 0 at the bottom, where the accelerated step counts alone, and 1 at home, where only the glide
  // does.
  const float way = Ratio(y - bottomY_, homeY - bottomY_, 1);
  return std::min(homeY, y + std::max(leastStep, std::lerp(step, glide, way)));
}
