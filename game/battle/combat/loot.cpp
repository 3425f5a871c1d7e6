#include "game/battle/combat/loot.h"

#include "game/battle/entity/battle_entity.h"

BattleLooterComp* BattleEntity::GetLooterComp() const {
  return static_cast<BattleLooterComp*>(GetComponent(BattleComponent::kLooter));
}
BattleLooteeComp* BattleEntity::GetLooteeComp() const {
  return static_cast<BattleLooteeComp*>(GetComponent(BattleComponent::kLootee));
}

// Still to come: looting.
bool BattleLooterComp::CanLoot() const {
  return false;
}
void BattleLooterComp::Loot(BattleLooteeComp*) {}
bool BattleLooteeComp::CanBeLooted() const {
  return false;
}
