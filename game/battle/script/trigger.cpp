#include "game/battle/script/trigger.h"

#include "game/battle/entity/battle_entity.h"

const std::vector<std::unique_ptr<BattleTriggerComp>>& BattleEntity::GetTriggerComps() const {
  static const std::vector<std::unique_ptr<BattleTriggerComp>> none;
  const auto* list = static_cast<const BattleTriggerList*>(GetComponent(BattleComponent::kTriggers));
  return list ? list->GetTriggers() : none;
}

// Still to come: triggers.
void BattleEntity::ResetTriggerAt(int) {}
