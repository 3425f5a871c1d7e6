#pragma once

#include "game/app/ui_scene.h"

// Before a battle: loads what it needs behind a progress bar.
class BattleLoadingScene : public UiScene {
 public:
  BattleLoadingScene() : UiScene(SceneType::kBattleLoading, UiId::kResourceLoadingUi) {}

 private:
  void OnScreensAttached() override;
  void UpdateLoadResource(float dt);

  int fileCount_ = 0;
};
