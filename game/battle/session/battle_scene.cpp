/*
 * Assembles a battle from the objects that BattleContext holds and tears it down when the scene
 * exits. EnterBattle prepares coordinator, playground and background in turn and adds them to the
 * given node. The scene then checks that the battle can be played, and otherwise has the
 * coordinator close it at once.
 */
#include "game/battle/session/battle_scene.h"

#include <cstdlib>

#include "engine/base/log.h"
#include "game/app/util_game.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/combat/drop_item_generator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/visual/background.h"
#include "game/data/client_db.h"

void EnterBattle(engine::Node* scene) {
  const BattleInitData& data = BattleContext::GetBattleInitData();
  if (data.seed) {
    srand48(*data.seed);  // the loading screen has drawn by chance, too
    BattleContext::GetDropItemGenerator()->ForgetEarlierBattles();
  }

  // The item icons enter with the coordinator, before the ship.
  BattleCoordinator* coordinator = BattleContext::GetCoordi();
  // Prepare creates the state that the coordinator's OnEnter reads, so it has to come before
  // AppendChild.
  coordinator->Prepare(data);
  scene->AppendChild(coordinator, 2);
  BattlePlayground* playground = BattleContext::GetPG();
  playground->Prepare(data);
  scene->AppendChild(playground, 1);
  BattleContext::GetBG()->Prepare(data);
  scene->AppendChild(BattleContext::GetBG(), 0);
}

void BattleScene::OnScreensAttached() {
  EnterBattle(this);
  const BattleInitData& data = BattleContext::GetBattleInitData();
  // The player is looked up after EnterBattle, because the playground has to be prepared first.
  if (!ClientDb::VerifyNo("phase_set", data.phase_set_no) || !BattlePlayground::Get()->GetPlayerEntity()) {
    engine::LogProblem("Phase set %d can't be played by character %d", data.phase_set_no, data.character_no);
    BattleCoordinator::Get()->StartCloseBattle();
  }
}

void BattleScene::OnExit() {
  UiScene::OnExit();
  BattleContext::ReleaseBattleResouces();
  // Comes after the release, so that resources the battle has just let go of can be cleared as
  // well.
  Util::ClearFreeResources();
}
