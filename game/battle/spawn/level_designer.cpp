#include "game/battle/spawn/level_designer.h"

#include "game/app/common_vars.h"

// Still to come: the waves.
void BattleLevelDesigner::Prepare() {}

void BattleLevelDesigner::Update(float dt) {
  CommonVars::ModifyFloat(CommonVars::kPhaseTime, dt);
  float& emptyTime = CommonVars::GetFloatRef(CommonVars::kEmptyGaugeTime);
  emptyTime = CommonVars::GetFloat(CommonVars::kPlayGauge) > 0 ? 0 : emptyTime + dt;
}

void BattleLevelDesigner::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData&) {}
