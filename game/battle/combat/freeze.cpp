/*
 * Slows an entity's time after a Freeze event. The handler sets strength and duration, and
 * UpdateFreeze counts down and returns the frame time that the entity should use.
 */
#include "game/battle/combat/freeze.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"

BattleFreezeComp* BattleEntity::GetFreezeComp() const {
  return static_cast<BattleFreezeComp*>(GetComponent(BattleComponent::kFreeze));
}

float BattleEntity::UpdateFreeze(float dt) {
  BattleFreezeComp* freeze = GetFreezeComp();
  if (!freeze || !freeze->IsActive()) return dt;
  // The countdown takes the unslowed dt, so a freeze does not prolong itself. It must come first:
  // when the freeze runs out here, the factor is already 1 again.
  freeze->Update(dt);
  freeze->AdjustDeltaTime(dt);
  return dt;
}

BattleFreezeComp::BattleFreezeComp(BattleEntity* entity) : BattleComponent(entity) {
  entity->RegisterEventHandler(this);
}

void BattleFreezeComp::Prepare(const TemplateReader& data) {
  resistanceRate_ = data.Number("resistance_rate");
}

void BattleFreezeComp::Update(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  remaining_ = std::max(0.f, remaining_ - dt);
  if (remaining_ == 0) slowFactor_ = 1;
}

void BattleFreezeComp::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  const auto* freeze = event.As<Freeze>();
  if (!freeze || sender != GetEntity()) return;
  // The last one says how long, the strongest how much. Time never runs backwards.
  const float slowest = IsActive() ? slowFactor_ : 1;
  // Power 0 gives factor 1, power 1 gives 0.5 and power 2 or more gives 0, a standstill. With a
  // resistance of 0.25, 4 seconds become 3.
  slowFactor_ = std::max(0.f, std::min(slowest, (1 - freeze->power) * 0.5f + 0.5f));
  remaining_ = freeze->seconds * (1 - resistanceRate_);
  GetEntity()->BroadCastEvent(Frozen{remaining_});
}
