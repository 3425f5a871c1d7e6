/*
 * Two controls that take their own entity out by a Remove event, one when its time has passed, the
 * other when none of its spawners runs.
 */
#include "game/battle/content/movement/simple_controls.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"
#include "game/battle/spawn/spawner.h"

void BattleTimeLimitedControl::Prepare() {
  time_ = ReadData().Number("time");
}

void BattleTimeLimitedControl::UpdateControl(float) {
  if (GetEntity()->GetElapsedtime() > time_) GetEntity()->BroadCastEvent(Remove{});
}

void BattleInstantSpawnControl::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  if (!std::exchange(hasBegun_, true)) Fire(SwitchSpawner::kAll);
  const auto& spawners = GetEntity()->GetSpawnerComps();
  // Without spawners this is false, and the entity leaves in its first frame in battle.
  const bool isSpawning =
      std::any_of(spawners.begin(), spawners.end(), [](const auto& spawner) { return spawner->IsRunning(); });
  if (!isSpawning) GetEntity()->BroadCastEvent(Remove{});
}
