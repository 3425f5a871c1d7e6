#include "game/app/logo_scene.h"

#include "game/app/common_vars.h"
#include "game/app/context_manager.h"
#include "game/app/start_up_layout.h"
#include "game/ui/boxes/unanswered_boxes.h"
#include "game/ui/ui_manager.h"

void LogoScene::OnEnter() {
  GameScene::OnEnter();
  // The next lobby must not take itself for the end of a battle of this run.
  CommonVars::SetInt(CommonVars::kBattlesSinceLogin, 0);

  layer_ = ReadStartUpLayout("logo_scene_layer.ccbi");
  if (layer_) AppendChild(layer_.get(), 1);
  ScheduleOnce(&LogoScene::ShowLogo, 0);

  // Screens loaded for a lobby that never came point into what is released next.
  UiManager* manager = UiManager::Get();
  if (manager) manager->DropUnattachedUi();
  if (ContextManager::Get().GetRestartGameByLanguageChange()) return;
  if (manager) manager->GetUnansweredBoxes().ForgetAll();
  ContextManager::UninitContexts();
}

void LogoScene::ShowLogo(float) {
  if (layer_) layer_->Show();
}

void LogoScene::OnExit() {
  RemoveStartUpScreen(layer_);
  GameScene::OnExit();
}
