#pragma once

#include "game/app/ui_scene.h"

// Puts the next battle into a scene: coordinator, playground and land.
void EnterBattle(engine::Node* scene);

// The battle itself: the land below, the playground, and the coordinator with the closing fade above it.
class BattleScene : public UiScene {
 public:
  BattleScene() : UiScene(SceneType::kBattle) {}
  void OnExit() override;

 private:
  void OnScreensAttached() override;
};
