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

void BattleScene::OnScreensAttached() {
  const BattleInitData& data = BattleContext::GetBattleInitData();
  if (data.seed) {
    srand48(*data.seed);  // the loading screen has drawn by chance, too
    BattleContext::GetDropItemGenerator()->ForgetEarlierBattles();
  }

  // The item icons enter with the coordinator, before the ship.
  BattleCoordinator* coordinator = BattleContext::GetCoordi();
  coordinator->Prepare(data);
  AppendChild(coordinator, 2);
  BattlePlayground* playground = BattleContext::GetPG();
  playground->Prepare(data);
  AppendChild(playground, 1);
  BattleContext::GetBG()->Prepare(data);
  AppendChild(BattleContext::GetBG(), 0);

  if (!ClientDb::VerifyNo("phase_set", data.phase_set_no) || !playground->GetPlayerEntity()) {
    engine::LogProblem("Phase set %d can't be played by character %d", data.phase_set_no, data.character_no);
    coordinator->StartCloseBattle();
  }
}

void BattleScene::OnExit() {
  UiScene::OnExit();
  Util::ClearFreeResources();
}
