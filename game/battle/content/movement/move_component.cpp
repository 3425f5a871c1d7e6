#include "game/battle/content/movement/move_component.h"

#include "game/battle/entity/battle_entity.h"

BattleMoveComp* BattleEntity::GetMoveComp() const {
  return static_cast<BattleMoveComp*>(GetComponent(BattleComponent::kMove));
}

BattleMoveControlFactory& GetMoveControlFactory() {
  static BattleMoveControlFactory factory;
  return factory;
}
