/*
 * Asks the UI manager for this scene's screens on entry, polls it through a scheduled method until
 * it reports that loading is done, then attaches them and calls the hook. On exit the screens are
 * detached before the base class leaves.
 */
#include "game/app/ui_scene.h"

#include "game/ui/ui_manager.h"

void UiScene::OnEnter() {
  GameScene::OnEnter();
  UiManager::Get()->PrepareStaticLoadingUi(GetSceneType());
  Schedule(&UiScene::LoadScreen);
}

void UiScene::LoadScreen(float) {
  UiManager* manager = UiManager::Get();
  if (!manager->DoLoading()) return;
  Unschedule(&UiScene::LoadScreen);
  manager->AttachLoadedUiList(this);
  if (firstScreen_ != UiId::kNone) manager->SetActiveUi(firstScreen_);
  hasScreens_ = true;
  OnScreensAttached();
}

void UiScene::OnExit() {
  UiManager* manager = UiManager::Get();
  manager->PrepareUnloadingUi(GetSceneType());
  manager->DetachWaitingUnloadUiList(this);
  GameScene::OnExit();
}
