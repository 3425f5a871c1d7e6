#include "game/ui/popup_guide_ui.h"

#include "game/ui/widget_parts.h"

void PopupGuideUi::Bind(LayoutBinder& layout) {
  layout.Bind("node_cost_guide", costGuide_);
  layout.Bind("node_awakening_guide", awakeningGuide_);
  layout.Handle("ExitBtnSelector", this, &PopupGuideUi::ExitBtnSelector);
  layout.HandleNothing("TouchEventBlockBtnSelector");
}

void PopupGuideUi::Prepare() {
  if (!IsStaticLoadUi()) return;
  RegisterHandleCommandType(UiCommandType::kShowGuidePopup);
  RegisterHandleCommandType(UiCommandType::kHideGuidePopup);
}

void PopupGuideUi::HandleUiCommand(const UiCommand& command) {
  if (command.Type() == UiCommandType::kShowGuidePopup) {
    ShowGuide(command.Payload().Take<PopupGuideType>());
  } else if (command.Type() == UiCommandType::kHideGuidePopup && IsVisible()) {
    Hide();
  }
}

void PopupGuideUi::ShowGuide(PopupGuideType type) {
  costGuide_->SetVisible(type == PopupGuideType::kCost);
  awakeningGuide_->SetVisible(type == PopupGuideType::kAwakening);
  Show();
}

void PopupGuideUi::Hide() {
  costGuide_->SetVisible(false);
  awakeningGuide_->SetVisible(false);
  BaseUi::Hide();
}

void PopupGuideUi::ExitBtnSelector() {
  PostUiCommand(UiCommandType::kHideGuidePopup);
}
