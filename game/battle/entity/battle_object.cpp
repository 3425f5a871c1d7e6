/*
 * Sends an entity its own switch and sequence events, and lays a beam between two points.
 */
#include "game/battle/entity/battle_object.h"

#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/collision_shape.h"

void BattleObject::Fire(int spawner) {
  entity_->BroadCastEvent(SwitchSpawner{spawner, true});
}

void BattleObject::PlaySequence(const std::string& name) {
  entity_->BroadCastEvent(RunSequence{name});
}

void BattleObject::StretchBeam(engine::Vec2 from, engine::Vec2 to) {
  StretchBeam(entity_, from, to);
}

void BattleObject::StretchBeam(BattleEntity* beam, engine::Vec2 from, engine::Vec2 to) {
  // Over a way of 200 a picture 50 high gets scale 4, and one without height keeps the scale it
  // has. When both points are one, the rotation stays.
  const float length = Distance(from, to);
  beam->SetRotation(AngleTo(from, to, beam->GetRotation()));
  beam->SetScaleY(Ratio(length, beam->GetBoundingBoxSize().height, beam->GetScaleY()));

  const BattleCollisionComp* collider = beam->GetColliderComp();
  const BaseCollisionShape* shape = collider ? collider->GetCollisionShape() : nullptr;
  if (!shape) return;
  beam->SetCollisionScaleY(Ratio(length, shape->GetSize().height, beam->GetCollisionScaleY()));
}
