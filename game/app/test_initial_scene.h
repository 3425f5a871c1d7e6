#pragma once

#include "game/app/game_scene.h"
#include "game/ui/base_ui.h"

// The developers' way in: log in with a test account, or go straight into a battle.
class TestInitialScene : public GameScene {
 public:
  TestInitialScene() : GameScene(SceneType::kTestInitial) {}
  void OnEnter() override;
  void OnExit() override;

 private:
  Ref<BaseUi> layer_;
};
