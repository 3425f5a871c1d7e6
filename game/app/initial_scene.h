#pragma once

#include <string>

#include "engine/layout/timeline_manager.h"
#include "game/app/game_scene.h"
#include "game/data/game_types.h"
#include "game/ui/base_ui.h"

class StartUpLayer;

// The start-up: its layer patches the resources, logs in and loads the lobby.
class InitialScene : public GameScene {
 public:
  InitialScene() : GameScene(SceneType::kInitial) {}
  void OnEnter() override;
  void OnExit() override;

  void SetArgument(const std::string& id, const std::string& password);  // of a test account
  void SetLoginWay(LoginWay way) { loginWay_ = way; }
  StartUpLayer* GetInitSceneLayerUi() const;

  // The layer while the start-up runs, else none.
  static StartUpLayer* FindStartUpLayer();

 private:
  void StartAnimation(float dt);

  LoginWay loginWay_ = LoginWay::kPlatform;
  std::string id_, password_;
  Ref<BaseUi> layer_, messageBox_;
  Ref<engine::TimelineManager> timeline_;
};
