/*
 * Flies a projectile straight until it touches an edge of the window, then lets a constant
 * acceleration carry it until it is below the window and removed. hasBounced_ is never taken back,
 * so there is one bounce.
 */
#include "game/battle/content/weapons/bouncing_projectile.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

void BattleBouncingProjectile::Prepare() {
  const TemplateReader data = ReadData(), flight = data.Child("projectile_data");
  radius_ = data.Length("radius");
  velocity_ = AngleToDirection(flight.Number("rot")) * flight.Length("init_speed");
  fallAcceleration_ = {flight.Length("acc_after_bounce_x"), flight.Length("acc_after_bounce_y")};
  slowsAtBounce_ = flight.Flag("horizon_speed_random_reduce_after_bounce");
  toRight_ = velocity_.x > 0;
}

void BattleBouncingProjectile::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  if (hasBounced_) {
    Fall(dt);
  } else {
    Fly(dt);
  }
  if (Util::UnderWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
}

void BattleBouncingProjectile::Fly(float dt) {
  const engine::Vec2 position = GetEntity()->GetPosition();
  const engine::Size window = engine::GetWindowSize();
  GetEntity()->SetPosition(position + velocity_ * dt);
  // Looks at the place before this frame's step. In a corner the sides come first, and only x is
  // turned.
  if (position.x - radius_ <= 0 || position.x + radius_ >= window.width) {
    // The factor lies between -1 and 0: a draw of 0.3 turns it round with 0.7 of its speed.
    velocity_.x *= slowsAtBounce_ ? Uniform() - 1 : -1;
    toRight_ = velocity_.x > 0;
    hasBounced_ = true;
  } else if (position.y - radius_ <= 0 || position.y + radius_ >= window.height) {
    velocity_.y = -velocity_.y;
    hasBounced_ = true;
  }
}

void BattleBouncingProjectile::Fall(float dt) {
  velocity_ = velocity_ + fallAcceleration_ * dt;
  // The acceleration may stop the sideways flight but not reverse it. toRight_ keeps the
  // direction, which a speed of 0 no longer tells.
  if (toRight_ ? velocity_.x < 0 : velocity_.x > 0) velocity_.x = 0;
  engine::Vec2 position = GetEntity()->GetPosition() + velocity_ * dt;
  position.x = std::max(radius_, std::min(engine::GetWindowSize().width - radius_, position.x));
  GetEntity()->SetPosition(position);
}
