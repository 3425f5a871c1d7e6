#include "game/battle/battle_rooms.h"
#include "game/battle/content/movement/side_monster.h"

void RegisterMovement() {
  auto& controls = BattleEntityControlFactory::Get();
  controls.Add<SideMonster>("caret_move_control");
}
