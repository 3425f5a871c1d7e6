/*
 * Fills the shared BattleEntityControlFactory with the monsters' controls, tying a string name to
 * the class given as template argument. RegisterMonsters first calls RegisterSideMonsters, which
 * adds its own group to the same factory, and then adds the others itself, some of them with a
 * second string after the name. It keeps no state of its own; what it leaves behind is in the
 * factory. A new control needs its header included above and a line in this list.
 */
#include "game/battle/battle_rooms.h"
#include "game/battle/content/monsters/assault_bee.h"
#include "game/battle/content/monsters/bats.h"
#include "game/battle/content/monsters/bouncing_circle.h"
#include "game/battle/content/monsters/chasers.h"
#include "game/battle/content/monsters/dragon_boss.h"
#include "game/battle/content/monsters/dragon_lightning.h"
#include "game/battle/content/monsters/dragons.h"
#include "game/battle/content/monsters/drop_item_magician.h"
#include "game/battle/content/monsters/generators.h"
#include "game/battle/content/monsters/golems.h"
#include "game/battle/content/monsters/meteor_caller.h"
#include "game/battle/content/monsters/phoenixes.h"
#include "game/battle/content/monsters/puffers.h"
#include "game/battle/content/monsters/queen_bee_boss.h"
#include "game/battle/content/monsters/side_monsters.h"
#include "game/battle/content/monsters/siren.h"
#include "game/battle/content/monsters/sliding_wall.h"
#include "game/battle/content/monsters/twisting_monster.h"

void RegisterMonsters() {
  // Several classes of this group stand in an unnamed namespace of their own source file, so they
  // can't be named here and have to be added from there.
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

  // The three puffer controls share one second string, so a change to it has to be made in all
  // three lines; the golem controls below each pass their own.
  controls.Add<BattlePuffer>("puffer", "puffer_control_data");
  controls.Add<BattleFatherPuffer>("father_puffer", "puffer_control_data");
  controls.Add<BattleMotherPuffer>("mother_puffer", "puffer_control_data");
  controls.Add<BattlePufferBubble>("puffer_bubble");
  controls.Add<BattleSiren>("siren");

  controls.Add<BattlePhoenixChampion>("phoenix_champion");
  controls.Add<BattlePhoenix>("phoenix");
  controls.Add<BattleMeteorCaller>("meteor_caller");

  controls.Add<BattleAssaultBee>("assault_bee");
  controls.Add<BattleBatIdle>("bat_idle");
  controls.Add<BattleBatReturn>("bat_return");
  controls.Add<BattleMiniGolem>("mini_golem", "mini_golem_data");
  controls.Add<BattleMiniGolemLink>("mini_golem_link", "mini_golem_link_data");
  controls.Add<BattleMiniGolemGroup>("mini_golem_group", "mini_golem_group_data");
  controls.Add<BattleDynamicForceGenerator>("dynamic_force");
  controls.Add<BattleDynamicSpinGenerator>("dynamic_spin");
  controls.Add<BattleTrackingMonster>("tracking_monster");
  controls.Add<BattleSteadyEncloser>("steady_encloser");
  controls.Add<BattleSpector>("spector");
  controls.Add<BattleTwistingMonster>("twisting_monster");
  controls.Add<BattleSlidingWall>("sliding_wall");
  controls.Add<BattleBouncingCircle>("bouncing_circle");
}
