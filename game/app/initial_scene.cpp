/*
 * Builds the start-up screen on entering, hands its layer the login data and takes everything down
 * again on leaving. SetArgument and SetLoginWay only store their values, so they must be called
 * before OnEnter passes them on.
 */
#include "game/app/initial_scene.h"

#include "engine/base/director.h"
#include "game/app/config.h"
#include "game/app/start_up_layer.h"
#include "game/app/start_up_layout.h"
#include "game/ui/ui_manager.h"

void InitialScene::SetArgument(const std::string& id, const std::string& password) {
  id_ = id;
  password_ = password;
}

StartUpLayer* InitialScene::GetInitSceneLayerUi() const {
  // BaseUi and StartUpLayer are unrelated types here, so only a runtime cast gets from one to the
  // other. It gives null if no layer was read.
  return dynamic_cast<StartUpLayer*>(layer_.get());
}

StartUpLayer* InitialScene::FindStartUpLayer() {
  const auto* scene = dynamic_cast<InitialScene*>(engine::Director::Get().GetRunningScene());
  return scene ? scene->GetInitSceneLayerUi() : nullptr;
}

void InitialScene::OnEnter() {
  GameScene::OnEnter();
  messageBox_ = ReadStartUpMessageBox();
  if (messageBox_) {
    AppendChild(messageBox_.get(), 2);
    messageBox_->Hide();
  }
  layer_ = ReadStartUpLayout("init_layer.ccbi", &timeline_);
  if (layer_) AppendChild(layer_.get(), 1);

  StartUpLayer* startUp = GetInitSceneLayerUi();
  if (!startUp) return;
  startUp->SetMessageBox(messageBox_.get());
  if (Config::Get().use_test_account_ui) startUp->SetArgument(id_, password_);
  startUp->SetLoginWay(loginWay_);
  startUp->InitialHide();
  ScheduleOnce(&InitialScene::StartAnimation, 0);
}

// Scheduled only after OnEnter has found the layer, hence no null check.
void InitialScene::StartAnimation(float) {
  GetInitSceneLayerUi()->StartAnimation(timeline_.get());
}

void InitialScene::OnExit() {
  // Detach the delegate while the layer still exists, then let go of the timeline and the screens.
  if (timeline_) timeline_->SetDelegate(nullptr);
  timeline_.Reset();
  RemoveStartUpScreen(layer_);
  RemoveStartUpScreen(messageBox_);
  if (UiManager* manager = UiManager::Get()) {
    manager->PrepareUnloadingUi(GetSceneType());
    manager->DetachWaitingUnloadUiList(this);
  }
  GameScene::OnExit();
}
