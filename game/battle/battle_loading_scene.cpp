/*
 * Waits for the first scheduled update after entering, then replaces itself with the lobby's
 * loading scene.
 */
#include "game/battle/battle_loading_scene.h"

#include "engine/base/director.h"
#include "game/app/scene_factory.h"

void BattleLoadingScene::OnEnter() {
  GameScene::OnEnter();
  ScheduleOnce(&BattleLoadingScene::Update, 0);
}

void BattleLoadingScene::Update(float) {
  engine::Director::Get().ReplaceScene(SceneFactory::CreateLobbyLoadingScene().get());
}
