#pragma once

#include "engine/scene/scene.h"
#include "game/app/scene_type.h"

// A scene that knows which one it is.
class GameScene : public engine::Scene {
 public:
  explicit GameScene(SceneType type) : type_(type) {}
  bool FadesIn() const override { return true; }
  SceneType GetSceneType() const { return type_; }

 private:
  SceneType type_;
};

// kNone while none runs that knows.
SceneType GetRunningSceneType();
