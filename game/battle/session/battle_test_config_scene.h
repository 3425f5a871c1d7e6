#pragma once

#include "game/app/ui_scene.h"

// Where developers start battles without server and login, and where these battles lead back to.
class BattleTestConfigScene : public UiScene {
 public:
  BattleTestConfigScene() : UiScene(SceneType::kBattleTestConfig, UiId::kLobbyUiFrameLayer) {}
};
