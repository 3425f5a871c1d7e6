#include "game/battle/combat/freeze.h"

#include "game/battle/entity/battle_entity.h"

BattleFreezeComp* BattleEntity::GetFreezeComp() const {
  return static_cast<BattleFreezeComp*>(GetComponent(BattleComponent::kFreeze));
}

float BattleEntity::UpdateFreeze(float dt) {
  BattleFreezeComp* freeze = GetFreezeComp();
  if (!freeze || !freeze->IsActive()) return dt;
  freeze->Update(dt);
  freeze->AdjustDeltaTime(dt);
  return dt;
}

// Still to come: freezing.
void BattleFreezeComp::Update(float) {}
