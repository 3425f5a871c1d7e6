#include "game/ui/placeholder_ui.h"

#include "game/ui/ui_manager.h"

PlaceholderUi::PlaceholderUi()
    : BaseUi(UiManager::Get() ? UiManager::Get()->GetLoadingUiId() : UiId::kNone) {}

void PlaceholderUi::Bind(LayoutBinder& layout) {
  layout.Bind("label_name", name_);
  layout.Handle("ExitBtnSelector", this, &PlaceholderUi::ExitBtnSelector);
}

void PlaceholderUi::OnNodesLoaded() {
  if (name_ && UiManager::Get()) name_->SetCaption(UiManager::Get()->ToUiName(GetUiId()));
}

void PlaceholderUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
