#pragma once

#include "game/app/ui_scene.h"

// After a battle: loads the lobby's screens behind a progress bar.
class LobbyLoadingScene : public UiScene {
 public:
  LobbyLoadingScene() : UiScene(SceneType::kLobbyLoading, UiId::kResourceLoadingUi) {}

 private:
  void OnScreensAttached() override;
  void LoadLobbyScreen(float dt);

  int lobbyScreenCount_ = 0;
};
