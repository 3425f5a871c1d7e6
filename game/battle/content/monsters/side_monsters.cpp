#include "game/battle/content/monsters/side_monsters.h"

#include "game/battle/content/movement/side_monster.h"

void RegisterSideMonsters() {
  auto& controls = BattleEntityControlFactory::Get();
  // What these do beside it, their spawners do.
  for (const char* name : {"flying_scull", "baby_succubus", "queen_bee", "elder", "treant"}) {
    controls.Add<SideMonster>(name);
  }
}
