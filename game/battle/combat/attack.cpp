/*
 * Answers questions about an entity's part in a fight by asking its attacker or attackee
 * component. An entity without that component gets a neutral answer: no HP, not attackable, not
 * stealthy, no last target.
 */
#include "game/battle/combat/attack.h"

#include "game/battle/entity/battle_entity.h"

// The cast is unchecked, so whatever is registered as kAttacker must be a BattleAttackerComp.
BattleAttackerComp* BattleEntity::GetAttackerComp() const {
  return static_cast<BattleAttackerComp*>(GetComponent(BattleComponent::kAttacker));
}
BattleAttackeeComp* BattleEntity::GetAttackeeComp() const {
  return static_cast<BattleAttackeeComp*>(GetComponent(BattleComponent::kAttackee));
}

float BattleEntity::GetHpRate() const {
  const BattleAttackeeComp* attackee = GetAttackeeComp();
  return attackee ? attackee->GetHpRate() : 0;
}

bool BattleEntity::CanBeAttacked() const {
  const BattleAttackeeComp* attackee = GetAttackeeComp();
  return attackee && attackee->CanBeAttacked();
}

bool BattleEntity::IsStealth() const {
  const BattleAttackeeComp* attackee = GetAttackeeComp();
  return attackee && attackee->IsStealth();
}

int BattleEntity::GetLastAttackEntityId() const {
  const BattleAttackerComp* attacker = GetAttackerComp();
  return attacker ? attacker->GetLastAttackEntityId() : EntityRef::kNoId;
}
