#include "game/ui/loading_deco_ui.h"

#include "engine/base/log.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

int LoadingDecoUi::GetShowCount() {
  const UiManager* manager = UiManager::Get();
  const auto* deco = manager ? manager->GetUi<LoadingDecoUi>(UiId::kLoadingDecoUi) : nullptr;
  return deco ? deco->showCount_ : 0;
}

void LoadingDecoUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn_conn", cover_);
  layout.HandleNothing("SelfBtnSelector");
  layout.Hear(UiCommandType::kShowLoadingDeco, this, &LoadingDecoUi::OnRequestBegan);
  layout.Hear(UiCommandType::kHideLoadingDeco, this, &LoadingDecoUi::OnRequestEnded);
}

void LoadingDecoUi::OnRequestBegan() {
  engine::Log("A request began, %d", ++showCount_);
  if (showCount_ > 0 && !IsVisible()) Show();
}

void LoadingDecoUi::OnRequestEnded() {
  engine::Log("A request ended, %d", --showCount_);
  if (showCount_ <= 0 && IsVisible()) Hide();
}
