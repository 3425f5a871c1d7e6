/*
 * Drops entities from above after a warning line. Warn spawns the line at the entity's horizontal
 * position, and both UpdateControl methods hold the fall back while IsWarning is true. They remove
 * the entity once it has left the window.
 */
#include "game/battle/content/weapons/falling.h"

#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

void BattleFalling::Warn(const TemplateReader& data) {
  warning_ = SpawnEntity({.templateId = data.Text("notify_laser_template_id"),
                          .maker = GetEntity(),
                          .position = engine::Vec2{GetEntity()->GetPositionX(), 0}});
}

void BattleMeteor::Prepare() {
  speed_ = ReadData().Length("speed");
  GetEntity()->SetPositionY(Util::GetTopEntryPosY(GetEntity()->GetBoundingBoxSize().height));
  Warn(ReadData());
}

void BattleMeteor::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  // Once set it stays set, so the warning matters just for the start.
  isFalling_ = isFalling_ || !IsWarning();
  if (!isFalling_) return;
  GetEntity()->SetPositionY(GetEntity()->GetPositionY() - speed_ * dt);
  if (Util::UnderWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
}

void BattleDropRemon::Prepare() {
  const TemplateReader data = ReadData();
  radius_ = data.Length("radius");
  speed_ = data.Length("init_speed");
  bounceSpeed_ = data.Length("bounce_speed");
  bounceAcceleration_ = data.Length("bounce_acceleration_y");
  Warn(data);
}

void BattleDropRemon::UpdateControl(float dt) {
  BattleEntity* entity = GetEntity();
  if (!entity->IsInBattle()) return;
  if (state_ == kWaiting) {
    if (!IsWarning()) state_ = kFalling;
    return;
  }
  // With a radius of 20 the bounce comes below -20, when the whole body is under the edge. The new
  // state prevents a second bounce.
  if (state_ == kFalling && entity->GetPositionY() + radius_ < 0) {
    speed_ = bounceSpeed_;
    state_ = kBouncing;
  }
  if (state_ == kBouncing) speed_ += bounceAcceleration_ * dt;
  // The speed counts upwards here, so a fall needs a negative one, unlike the meteor's.
  entity->SetPositionY(entity->GetPositionY() + speed_ * dt);
  if (Util::UnderWindow(entity) || Util::AboveWindow(entity)) entity->BroadCastEvent(Remove{});
}
