#pragma once

#include "game/app/ui_scene.h"

// Where a new player gets a name and fights the first battle.
class IntroScene : public UiScene {
 public:
  IntroScene() : UiScene(SceneType::kIntro, UiId::kIntroUi) {}
  void OnEnter() override;
  void OnExit() override;
};
