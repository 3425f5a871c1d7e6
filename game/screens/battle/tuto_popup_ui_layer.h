#pragma once

#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// What a new pilot has to know. A script of the first flight opens it, and waits until it was read.
class BattleTutoPopupUiLayer : public BaseUi {
 public:
  BattleTutoPopupUiLayer() : BaseUi(UiId::kTutoPopupUiLayer) {}

 private:
  void Bind(LayoutBinder& layout) override {
    layout.Handle("CloseBtnSelector", this, &BattleTutoPopupUiLayer::CloseBtnSelector);
    layout.Hear(UiCommandType::kHideBattleTutorialPopup, this, &BattleTutoPopupUiLayer::Hide);
  }
  void OnNodesLoaded() override { Hide(); }
  void CloseBtnSelector() { PostUiCommand(UiCommandType::kHideBattleTutorialPopup); }
};
