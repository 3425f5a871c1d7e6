#pragma once

#include "game/app/game_scene.h"

// The lobby. Its screens were loaded by the scene before it.
class LobbyScene : public GameScene {
 public:
  LobbyScene() : GameScene(SceneType::kLobby) {}
  void OnEnter() override;
  void OnExit() override;
  bool HasPicture() const override { return IsVisible(); }

 private:
  void ShowFirstScreen();
  void ShowLastBattle();
};
