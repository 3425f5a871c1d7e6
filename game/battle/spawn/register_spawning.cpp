/*
 * Ties the names of the spawning component and controls to the classes that the factories make for
 * them.
 */
#include "game/battle/battle_rooms.h"
#include "game/battle/spawn/group_kill_bonus.h"
#include "game/battle/spawn/spawn_controls.h"
#include "game/battle/spawn/spawner.h"

void RegisterSpawning() {
  GetComponentFactory().Add<BattleSpawnerList>("spawner_list");

  auto& controls = BattleEntityControlFactory::Get();
  controls.Add<BattleEntitySelector>("entity_selector");
  controls.Add<BattleSpawnTargetPositionControl>("spawn_target_position_control");
  controls.Add<BattleMonsterGroupKillBonus>("monster_group_kill_bonus", "monster_group_kill_bonus_data");
}
