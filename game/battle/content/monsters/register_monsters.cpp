#include "game/battle/battle_rooms.h"
#include "game/battle/content/monsters/side_monsters.h"

void RegisterMonsters() {
  RegisterSideMonsters();
}
