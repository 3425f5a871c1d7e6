#include "game/ui/loading_deco_ui.h"

#include "engine/base/log.h"
#include "game/ui/ui_manager.h"

int LoadingDecoUi::GetShowCount() {
  const UiManager* manager = UiManager::Get();
  const auto* deco = manager ? manager->GetUi<LoadingDecoUi>(UiId::kLoadingDecoUi) : nullptr;
  return deco ? deco->showCount_ : 0;
}

void LoadingDecoUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn_conn", cover_);
  layout.HandleNothing("SelfBtnSelector");
}

void LoadingDecoUi::OnNodesLoaded() {
  RegisterHandleCommandType(UiCommandType::kShowLoadingDeco);
  RegisterHandleCommandType(UiCommandType::kHideLoadingDeco);
  Hide();
}

void LoadingDecoUi::HandleUiCommand(const UiCommand& command) {
  if (command.Type() == UiCommandType::kShowLoadingDeco) {
    ++showCount_;
    engine::Log("kShowLoadingDeco, %d", showCount_);
    if (showCount_ > 0 && !IsVisible()) Show();
  } else if (command.Type() == UiCommandType::kHideLoadingDeco) {
    --showCount_;
    engine::Log("kHideLoadingDeco, %d", showCount_);
    if (showCount_ <= 0 && IsVisible()) Hide();
  }
}
