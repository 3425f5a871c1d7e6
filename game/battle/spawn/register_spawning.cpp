#include "game/battle/battle_rooms.h"
#include "game/battle/spawn/spawner.h"

void RegisterSpawning() {
  GetComponentFactory().Add<BattleSpawnerList>("spawner_list");
}
