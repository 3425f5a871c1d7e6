#pragma once

#include "game/app/ui_scene.h"

// The battle itself: the land below, the playground, and the coordinator with the closing fade above it.
class BattleScene : public UiScene {
 public:
  BattleScene() : UiScene(SceneType::kBattle) {}
  void OnExit() override;

 private:
  void OnScreensAttached() override;
};
