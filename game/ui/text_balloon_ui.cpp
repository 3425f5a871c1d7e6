#include "game/ui/text_balloon_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/ui/widget_parts.h"

void TextBalloonUi::Bind(LayoutBinder& layout) {
  layout.Bind("node_balloon_ui", balloon_);
  layout.Bind("sprite_balloon_bg", background_);
  layout.Bind("label_balloon_text", text_);
  layout.Sequence("show");
  layout.Sequence("hide");
}

void TextBalloonUi::OnNodesLoaded() {
  RegisterHandleCommandType(UiCommandType::kShowTextBalloonScreen);
  RegisterHandleCommandType(UiCommandType::kHideTextBalloonScreen);
  RegisterHandleCommandType(UiCommandType::kShowTextBalloon);
  RegisterHandleCommandType(UiCommandType::kHideTextBalloon);
  SetVisibleTextBalloon(false);
}

void TextBalloonUi::HandleUiCommand(const UiCommand& command) {
  switch (command.Type()) {
    case UiCommandType::kShowTextBalloonScreen:
      Show();
      SetVisibleTextBalloon(false);
      break;
    case UiCommandType::kHideTextBalloonScreen: Hide(); break;
    case UiCommandType::kShowTextBalloon: {
      const float x = command.Payload().Take<float>(), y = command.Payload().Take<float>();
      SetBalloonText(command.Payload().Take<std::string>());
      ShowTextBalloon(x, y);
      break;
    }
    case UiCommandType::kHideTextBalloon: HideTextBalloon(); break;
    default: break;
  }
}

void TextBalloonUi::SetBalloonText(const std::string& text) {
  text_->SetCaption(text);
}

void TextBalloonUi::ShowTextBalloon(float x, float y) {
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
  const std::string running = GetTimeline() ? GetTimeline()->GetRunningSequence() : "";
  if (!running.empty() && running != "hide") GetTimeline()->RunSequence("hide");
}
