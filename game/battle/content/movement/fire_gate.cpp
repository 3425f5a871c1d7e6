/*
 * Answers from the shared variables whether the ship may fire and which weapon's turn it is,
 * keeping nothing, so a changed variable counts at the next call.
 */
#include "game/battle/content/movement/fire_gate.h"

#include "game/app/common_vars.h"
#include "game/battle/entity/util_battle.h"

bool BattleIsPossibleFiredModule::IsPossibleFired() {
  return !Util::IsBattleClosing() && !CommonVars::GetBool(CommonVars::kCeasefire) &&
         !CommonVars::GetBool(CommonVars::kPlayerFrozen) && CommonVars::GetBool(CommonVars::kBasicWeaponOn);
}

bool BattleIsPossibleFiredModule::IsTurnOf(bool powerUpWeapon) {
  const float powerUpTime = CommonVars::GetFloat(CommonVars::kPowerUpTime);
  return powerUpWeapon ? powerUpTime > 0 : powerUpTime == 0;
}
