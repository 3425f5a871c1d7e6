/*
 * Sets up the UI manager and the contexts, puts a fixed user id into the local data and replaces
 * the running scene with the battle test's configuration.
 */
#include "game/screens/start/open_battle_test.h"

#include "engine/base/director.h"
#include "game/app/common_context.h"
#include "game/app/context_manager.h"
#include "game/app/scene_factory.h"
#include "game/data/user_local_data.h"
#include "game/ui/ui_manager.h"

void OpenBattleTest() {
  UiManager::Init();
  ContextManager::InitContexts();
  CommonContext::GetUserLocalData()->SetUserId("battle_test");
  engine::Director::Get().ReplaceScene(SceneFactory::CreateBattleTestConfigScene().get());
}
