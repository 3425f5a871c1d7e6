#pragma once

#include "game/app/game_scene.h"
#include "game/ui/ui_id.h"

// A scene that loads its screens while it is already shown, one a frame, and begins with one of them, or
// with none.
class UiScene : public GameScene {
 public:
  explicit UiScene(SceneType type, UiId firstScreen = UiId::kNone)
      : GameScene(type), firstScreen_(firstScreen) {}
  void OnEnter() override;
  void OnExit() override;
  bool HasPicture() const override { return hasScreens_; }

 protected:
  virtual void OnScreensAttached() {}

 private:
  void LoadScreen(float dt);

  UiId firstScreen_;
  bool hasScreens_ = false;
};
