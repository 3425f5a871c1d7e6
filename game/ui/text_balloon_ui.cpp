#include "game/ui/text_balloon_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void TextBalloonUi::Bind(LayoutBinder& layout) {
  layout.Bind("node_balloon_ui", balloon_);
  layout.Bind("sprite_balloon_bg", background_);
  layout.Bind("label_balloon_text", text_);
  layout.Sequence("show");
  layout.Sequence("hide");
  layout.Hear(UiCommandType::kShowTextBalloonScreen, this, &TextBalloonUi::OnScreenWanted);
  layout.Hear(UiCommandType::kHideTextBalloonScreen, this, &TextBalloonUi::Hide);
  layout.Hear(UiCommandType::kShowTextBalloon, this, &TextBalloonUi::ShowTextBalloon);
  layout.Hear(UiCommandType::kHideTextBalloon, this, &TextBalloonUi::HideTextBalloon);
}

void TextBalloonUi::OnScreenWanted() {
  Show();
  SetVisibleTextBalloon(false);
}

void TextBalloonUi::ShowTextBalloon(float x, float y, const std::string& text) {
  text_->SetCaption(text);
  balloon_->SetPosition(x, y);
  SetVisibleTextBalloon(true);
  GetTimeline()->RunSequence("show");
}

void TextBalloonUi::SetVisibleTextBalloon(bool visible) {
  for (engine::Node* part : {balloon_.get(), static_cast<engine::Node*>(background_.get()),
                             static_cast<engine::Node*>(text_.get())}) {
    part->SetVisible(visible);
  }
}

void TextBalloonUi::HideTextBalloon() {
  const std::string running = GetTimeline()->GetRunningSequence();
  if (!running.empty() && running != "hide") GetTimeline()->RunSequence("hide");
}
