#include "game/battle/battle_rooms.h"
#include "game/battle/content/monsters/dragon_boss.h"
#include "game/battle/content/monsters/dragon_lightning.h"
#include "game/battle/content/monsters/dragons.h"
#include "game/battle/content/monsters/drop_item_magician.h"
#include "game/battle/content/monsters/meteor_caller.h"
#include "game/battle/content/monsters/phoenixes.h"
#include "game/battle/content/monsters/puffers.h"
#include "game/battle/content/monsters/queen_bee_boss.h"
#include "game/battle/content/monsters/side_monsters.h"
#include "game/battle/content/monsters/siren.h"

void RegisterMonsters() {
  RegisterSideMonsters();

  auto& controls = BattleEntityControlFactory::Get();
  controls.Add<BattleQueenBeeBoss>("queen_bee_boss");
  controls.Add<BattleDropItemMagician>("drop_item_magician");

  controls.Add<BattleDragonBoss>("dragon_boss");
  controls.Add<BattleDragon>("dragon");
  controls.Add<BattleBabyDragon>("baby_dragon");
  controls.Add<BattleDragonLightning>("dragon_lightning");
  controls.Add<BattleDragonChainLightning>("dragon_chain_lightning");
  controls.Add<BattleDragonRandomSpawnControl>("dragon_random_spawn_control");

  controls.Add<BattlePuffer>("puffer", "puffer_control_data");
  controls.Add<BattleFatherPuffer>("father_puffer", "puffer_control_data");
  controls.Add<BattleMotherPuffer>("mother_puffer", "puffer_control_data");
  controls.Add<BattlePufferBubble>("puffer_bubble");
  controls.Add<BattleSiren>("siren");

  controls.Add<BattlePhoenixChampion>("phoenix_champion");
  controls.Add<BattlePhoenix>("phoenix");
  controls.Add<BattleMeteorCaller>("meteor_caller");
}
