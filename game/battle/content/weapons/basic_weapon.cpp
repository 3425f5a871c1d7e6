/*
 * Compares in each frame in battle whether the weapon fires with whether it shall, and sends a
 * switch only where the two differ.
 */
#include "game/battle/content/weapons/basic_weapon.h"

#include "game/battle/content/movement/fire_gate.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/spawn/spawner.h"

void BattleBasicWeapon::Prepare() {
  isPowerUp_ = ReadData().Flag("power_up");
}

void BattleBasicWeapon::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  const auto& spawners = GetEntity()->GetSpawnerComps();
  // The first spawner speaks for the others, as they are switched together.
  const bool isFiring = !spawners.empty() && spawners.front()->IsRunning();
  const bool shallFire =
      BattleIsPossibleFiredModule::IsPossibleFired() && BattleIsPossibleFiredModule::IsTurnOf(isPowerUp_);
  if (isFiring != shallFire) GetEntity()->BroadCastEvent(SwitchSpawner{SwitchSpawner::kAll, shallFire});
}
