#include "game/battle/ability/ability_component.h"

#include "game/battle/entity/battle_entity.h"

Battle::Ability::Component* BattleEntity::GetAbilityComp() const {
  return static_cast<Battle::Ability::Component*>(GetComponent(BattleComponent::kAbilities));
}
