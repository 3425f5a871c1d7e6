#pragma once

#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// Three, two, one, and the battle goes on. Its layout counts, as long as the battle waits.
class BattleResumeCountUi : public BaseUi {
 public:
  BattleResumeCountUi() : BaseUi(UiId::kBattleResumeCountUi) {}

 private:
  void Bind(LayoutBinder& layout) override {
    layout.Hear(UiCommandType::kShowResumeCountdown, this, &BattleResumeCountUi::Show);
    layout.Hear(UiCommandType::kHideResumeCountdown, this, &BattleResumeCountUi::Hide);
  }
  void OnNodesLoaded() override { Hide(); }
};
