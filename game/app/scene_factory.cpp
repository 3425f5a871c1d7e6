/*
 * Creates the game's scenes and returns each as a GameScene reference, so that code switching
 * scenes needs none of the concrete classes. Creating a scene does not enter it; work such as
 * reading layouts waits for its OnEnter.
 */
#include "game/app/scene_factory.h"

#include "game/app/initial_scene.h"
#include "game/app/intro_scene.h"
#include "game/app/lobby_loading_scene.h"
#include "game/app/lobby_scene.h"
#include "game/app/logo_scene.h"
#include "game/app/test_initial_scene.h"
#include "game/battle/session/battle_loading_scene.h"
#include "game/battle/session/battle_scene.h"
#include "game/battle/session/battle_test_config_scene.h"

Ref<GameScene> SceneFactory::CreateLogoScene() {
  return MakeRef<LogoScene>();
}

Ref<GameScene> SceneFactory::CreateInitialScene(LoginWay way, const std::string& id,
                                                const std::string& password) {
  // Held by its concrete type, because GameScene has neither setter. Both must be called before
  // the scene is entered: its OnEnter passes the values to the start-up layer, and later changes
  // would not reach it.
  Ref<InitialScene> scene = MakeRef<InitialScene>();
  scene->SetArgument(id, password);
  scene->SetLoginWay(way);
  return scene;
}

Ref<GameScene> SceneFactory::CreateTestInitialScene() {
  return MakeRef<TestInitialScene>();
}

Ref<GameScene> SceneFactory::CreateIntroScene() {
  return MakeRef<IntroScene>();
}

Ref<GameScene> SceneFactory::CreateLobbyScene() {
  return MakeRef<LobbyScene>();
}

Ref<GameScene> SceneFactory::CreateLobbyLoadingScene() {
  return MakeRef<LobbyLoadingScene>();
}

Ref<GameScene> SceneFactory::CreateBattleLoadingScene() {
  return MakeRef<BattleLoadingScene>();
}

Ref<GameScene> SceneFactory::CreateBattleScene() {
  return MakeRef<BattleScene>();
}

Ref<GameScene> SceneFactory::CreateBattleTestConfigScene() {
  return MakeRef<BattleTestConfigScene>();
}
