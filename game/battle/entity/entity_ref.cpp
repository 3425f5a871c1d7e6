/*
 * Trades an entity for its tag and back; without a playground every reference finds none.
 */
#include "game/battle/entity/entity_ref.h"

#include "game/battle/entity/battle_playground.h"

EntityRef::EntityRef(const BattleEntity* entity) : id_(entity ? entity->GetTag() : kNoId) {}

BattleEntity* EntityRef::Get() const {
  const BattlePlayground* playground = id_ == kNoId ? nullptr : BattlePlayground::Get();
  return playground ? playground->GetEntity(id_) : nullptr;
}
