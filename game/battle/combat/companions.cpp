#include "game/battle/combat/companions.h"

#include "game/battle/entity/battle_entity.h"

BattleHPGaugeComp* BattleEntity::GetHPGuageComp() const {
  return static_cast<BattleHPGaugeComp*>(GetComponent(BattleComponent::kHpGauge));
}
BattleVisualSlaveComp* BattleEntity::GetVisualSlaveComp() const {
  return static_cast<BattleVisualSlaveComp*>(GetComponent(BattleComponent::kVisualSlave));
}

engine::Vec2 BattleEntity::UpdateShake(float dt) {
  auto* shake = static_cast<BattleShakeComp*>(GetComponent(BattleComponent::kShake));
  if (!shake) return {};
  shake->Update(dt);
  return shake->GetShakePos();
}

void BattleEntity::PassOnToVisualSlave(const Damaged& event) {
  const BattleVisualSlaveComp* component = GetVisualSlaveComp();
  BattleEntity* slave =
      component && component->GetListenDamageEvent() ? component->GetVisualSlave() : nullptr;
  if (slave) slave->BroadCastEvent(event);
}

// Still to come: shaking.
void BattleShakeComp::Update(float) {}
