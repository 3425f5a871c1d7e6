/*
 * Works out places relative to a maker. The follow module moves its entity itself, while the
 * revolving and the circling one only compute an offset or a position for their owner to read.
 * Prepare fixes the starting geometry, and Update advances it by dt.
 */
#include "game/battle/content/movement/place_modules.h"

#include "game/battle/entity/battle_entity.h"

void BattleFollowModule::Prepare(const TemplateReader& data) {
  isAttached_ = data.Flag("attach_to_maker");
  if (const BattleEntity* maker = GetEntity()->GetMaker()) {
    offset_ = GetEntity()->GetPosition() - maker->GetPosition();
  }
}

void BattleFollowModule::Update(float dt) {
  const BattleEntity* maker = GetEntity()->GetMaker();
  if (!maker) return;
  const engine::Vec2 target = maker->GetPosition() + offset_;
  const engine::Vec2 position = GetEntity()->GetPosition();
  // Halves the gap every seventh of a second, whatever the frame rate: the shares left over by
  // short frames multiply to that of one long frame.
  const float share = isAttached_ ? 1 : 1 - std::pow(0.5f, 7 * dt);
  GetEntity()->SetPosition(position + (target - position) * share);
}

void BattleRevolveModule::Prepare(const TemplateReader& data, engine::Vec2 offset) {
  offset_ = offset;
  angle_ = AngleTo({}, offset, 0);
  turnSpeed_ = data.Number("turn_speed");
}

void BattleRevolveModule::Update(float dt) {
  if (GetEntity()->IsInBattle()) angle_ += dt * turnSpeed_;
}

engine::Vec2 BattleRevolveModule::GetPosOffset() const {
  // The result is relative to offset_; adding offset_ back gives the turned vector from the maker.
  return AngleToDirection(angle_ + 180) * Distance({}, offset_) - offset_;
}

void BattleCircularFloatingModule::Prepare(const TemplateReader& data) {
  turnSpeed_ = data.Number("rotate_speed");
  isAroundMaker_ = data.Flag("attach_to_maker");
  distance_ = data.Length("distance_from_maker");
  angle_ = data.Flag("use_entity_rot") ? GetEntity()->GetRotation() : data.Number("rot");
  position_ = GetEntity()->GetPosition();
  Place();
}

void BattleCircularFloatingModule::Update(float dt) {
  angle_ += dt * turnSpeed_;
  if (angle_ >= 360) angle_ -= 360;
  Place();
}

void BattleCircularFloatingModule::Place() {
  const BattleEntity* centre = isAroundMaker_ ? GetEntity()->GetMaker() : GetEntity()->GetRoot();
  // Without a centre, or when the entity is its own root, the last position stays.
  if (centre && centre != GetEntity()) {
    position_ = centre->GetPosition() + AngleToDirection(angle_) * distance_;
  }
}
