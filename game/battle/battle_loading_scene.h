#pragma once

#include "game/app/game_scene.h"

// Between the lobby and a battle. While there is no battle it leads straight back to the lobby.
class BattleLoadingScene : public GameScene {
 public:
  BattleLoadingScene() : GameScene(SceneType::kBattleLoading) {}
  void OnEnter() override;

 private:
  void Update(float dt);
};
