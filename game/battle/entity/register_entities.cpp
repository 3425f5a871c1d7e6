/*
 * Registers one collision component class under two names, so either name creates it.
 */
#include "game/battle/battle_rooms.h"
#include "game/battle/entity/collision_shape.h"

void RegisterEntities() {
  GetComponentFactory().Add<BattleCollisionComp>("collider");
  GetComponentFactory().Add<BattleCollisionComp>("collidee");
}
