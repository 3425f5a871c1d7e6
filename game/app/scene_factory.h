/*
 * Declares one creation call per scene, each returning a new object under the common base type.
 */
#pragma once

#include <string>

#include "game/app/game_scene.h"
#include "game/data/game_types.h"

// Makes the scenes. The director shows them:
//   engine::Director::Get().ReplaceScene(SceneFactory::CreateLobbyScene().get());
class SceneFactory {
 public:
  static Ref<GameScene> CreateLogoScene();
  // The way of login always reaches the start-up layer, the id and password only if the
  // configuration turns on the test account's screen.
  static Ref<GameScene> CreateInitialScene(LoginWay way, const std::string& id = "",
                                           const std::string& password = "");
  static Ref<GameScene> CreateTestInitialScene();
  static Ref<GameScene> CreateIntroScene();
  static Ref<GameScene> CreateLobbyScene();
  static Ref<GameScene> CreateLobbyLoadingScene();
  static Ref<GameScene> CreateBattleLoadingScene();
  static Ref<GameScene> CreateBattleScene();
  static Ref<GameScene> CreateBattleTestConfigScene();
};
