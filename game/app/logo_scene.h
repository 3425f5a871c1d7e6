#pragma once

#include "game/app/game_scene.h"
#include "game/ui/base_ui.h"

// The first scene, and the one to which every logout, relogin and change of language leads back: here a run
// ends and the next one begins.
class LogoScene : public GameScene {
 public:
  LogoScene() : GameScene(SceneType::kLogo) {}
  void OnEnter() override;
  void OnExit() override;

 private:
  void ShowLogo(float dt);

  Ref<BaseUi> layer_;
};
