#include "game/battle/combat/burn.h"

#include "game/battle/entity/battle_entity.h"

BattleBurnComp* BattleEntity::GetBurnComp() const {
  return static_cast<BattleBurnComp*>(GetComponent(BattleComponent::kBurn));
}
