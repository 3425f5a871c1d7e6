#include "game/ui/popup_guide_ui.h"

#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void PopupGuideUi::Bind(LayoutBinder& layout) {
  layout.Bind("node_cost_guide", costGuide_);
  layout.Bind("node_awakening_guide", awakeningGuide_);
  layout.Handle("ExitBtnSelector", this, &PopupGuideUi::ExitBtnSelector);
  layout.HandleNothing("TouchEventBlockBtnSelector");
  layout.Hear(UiCommandType::kShowGuidePopup, this, &PopupGuideUi::ShowGuide);
  layout.Hear(UiCommandType::kHideGuidePopup, this, &PopupGuideUi::Hide);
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
