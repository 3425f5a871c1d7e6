#include "game/battle/spawn/spawner.h"

#include "game/battle/entity/battle_entity.h"

const std::vector<std::unique_ptr<BattleSpawnerComp>>& BattleEntity::GetSpawnerComps() const {
  static const std::vector<std::unique_ptr<BattleSpawnerComp>> none;
  const auto* list = static_cast<const BattleSpawnerList*>(GetComponent(BattleComponent::kSpawners));
  return list ? list->GetSpawners() : none;
}

// Still to come: spawners.
bool BattleSpawnerComp::IsRunning() const {
  return false;
}
