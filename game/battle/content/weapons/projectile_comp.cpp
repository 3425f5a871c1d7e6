/*
 * Takes the same flight steps as a component, but leaves the way of the frame in displacement
 * instead of setting the position.
 */
#include "game/battle/content/weapons/projectile_comp.h"

#include "game/battle/entity/battle_entity.h"

void BattleProjectileComp::Update(float dt) {
  flight_.Seek(dt);
  flight_.TurnToTarget(GetEntity()->GetPosition(), dt);
  if (!flight_.Follow(dt)) {
    flight_.Accelerate(dt);
    displacement = flight_.GetWay(dt);
  }
  flight_.Show(dt);
  flight_.EndInTime();
}
