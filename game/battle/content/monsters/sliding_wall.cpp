/*
 * Lets a wall fall while damage pushes it sideways. Hits only add to the sideways acceleration;
 * UpdateControl then turns acceleration into speed and speed into position, and broadcasts Remove
 * once the wall is under the window.
 */
#include "game/battle/content/monsters/sliding_wall.h"

#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

BattleSlidingWall::BattleSlidingWall(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleSlidingWall::Prepare() {
  const TemplateReader data = ReadData();
  fallSpeed_ = data.Length("speed_y");
  fallAcceleration_ = data.Length("accel_y");
  sideSpeeds_ = {data.Length("min_velocity_x"), data.Length("max_velocity_x")};
  sideAccelerations_ = {data.Length("accel_x_min"), data.Length("accel_x_max")};
  push_ = data.Length("damage_to_accel_x_coeff");
  // Relief runs against the push: with a push of 2 and a slow-down of 4 it is -4, taking 4 off the
  // acceleration each second until the lower bound.
  relief_ = data.Length("accel_x_slow_down") * (push_ > 0 ? -1.f : 1.f);
}

void BattleSlidingWall::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (const auto* hit = event.As<Damaged>()) sideAcceleration_ += static_cast<float>(hit->damage) * push_;
}

void BattleSlidingWall::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  // Hits add without a limit, so the sum is brought into bounds here before the speed uses it.
  sideAcceleration_ = sideAccelerations_.Limit(sideAcceleration_ + relief_ * dt);
  sideSpeed_ = sideSpeeds_.Limit(sideSpeed_ + sideAcceleration_ * dt);
  fallSpeed_ += fallAcceleration_ * dt;
  GetEntity()->SetPosition(GetEntity()->GetPosition() + engine::Vec2{sideSpeed_, -fallSpeed_} * dt);
  if (Util::UnderWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
}
