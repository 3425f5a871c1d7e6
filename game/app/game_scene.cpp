/*
 * Asks the director for the running scene; the cast gives null, and so kNone, when that is no
 * GameScene.
 */
#include "game/app/game_scene.h"

#include "engine/base/director.h"

SceneType GetRunningSceneType() {
  const auto* scene = dynamic_cast<GameScene*>(engine::Director::Get().GetRunningScene());
  return scene ? scene->GetSceneType() : SceneType::kNone;
}
