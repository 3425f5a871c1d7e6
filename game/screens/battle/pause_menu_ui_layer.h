#pragma once

#include "game/ui/base_ui.h"
#include "game/ui/option_buttons.h"

// The pause menu: back into the battle, out of it, and a second page with the options.
class BattlePauseMenuUiLayer : public BaseUi {
 public:
  BattlePauseMenuUiLayer() : BaseUi(UiId::kPauseMenuUiLayer) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void ExitMenuBtnSelector();
  void ShowOptionBtnSelector();
  void ConfirmBtnSelector();
  void GotoMenuBtnSelector();
  void SlowMotionBtnSelector();
  void UpdateState();

  OptionButtons options_;
  Ref<engine::ControlButton> slowMotion_;  // nobody is offered it
};
