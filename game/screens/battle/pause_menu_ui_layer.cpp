/*
 * Runs the pause menu with its two pages, the menu and the options. Moving between the pages only
 * plays a sequence; leaving the menu hides it and then tells the battle coordinator either to
 * count down or to leave. Music, effects and sensitivity are handled by the shared option buttons,
 * slow motion by this class. Each opening reads the options afresh, so the buttons match what is
 * stored.
 */
#include "game/screens/battle/pause_menu_ui_layer.h"

#include "engine/layout/timeline_manager.h"
#include "game/app/game_option.h"
#include "game/app/util_scene.h"
#include "game/battle/battle_coordinator.h"
#include "game/data/lobby_context.h"

namespace {

constexpr const char* kMenu = "page1_idle";
constexpr const char* kToOptions = "move_to_page2";
constexpr const char* kToMenu = "move_to_page1";

}  // namespace

void BattlePauseMenuUiLayer::Bind(LayoutBinder& layout) {
  using Self = BattlePauseMenuUiLayer;
  layout.Handle("ExitMenuBtnSelector", this, &Self::ExitMenuBtnSelector);
  layout.Handle("ShowOptionBtnSelector", this, &Self::ShowOptionBtnSelector);
  layout.Handle("GotoMenuBtnSelector", this, &Self::GotoMenuBtnSelector);
  layout.Handle("ConfirmBtnSelector", this, &Self::ConfirmBtnSelector);
  for (const char* sequence : {kMenu, kToOptions, kToMenu}) layout.Sequence(sequence);

  layout.Bind("bgm_option_btn", options_.music);
  layout.Bind("effect_option_btn", options_.effects);
  layout.Bind("control_sensitivity_btn1", options_.sensitivity[0]);
  layout.Bind("control_sensitivity_btn2", options_.sensitivity[1]);
  layout.Bind("control_sensitivity_btn3", options_.sensitivity[2]);
  layout.Bind("slow_motion_btn", slowMotion_);
  // These handlers belong to options_ and not to this screen, so a touch on them does not pass
  // through UpdateState.
  layout.Handle("BgmOptionBtnSelector", &options_, &OptionButtons::ToggleMusic);
  layout.Handle("EffectOptionBtnSelector", &options_, &OptionButtons::ToggleEffects);
  layout.Handle("ControlSensitivity1BtnSelector", &options_, &OptionButtons::SetLowSensitivity);
  layout.Handle("ControlSensitivity2BtnSelector", &options_, &OptionButtons::SetMediumSensitivity);
  layout.Handle("ControlSensitivity3BtnSelector", &options_, &OptionButtons::SetHighSensitivity);
  layout.Handle("SlowMotionBtnSelector", this, &Self::SlowMotionBtnSelector);
}

void BattlePauseMenuUiLayer::OnNodesLoaded() {
  Hide();
}

// Starts on the first page each time, even if the options page was open when the menu was last
// hidden. The slow motion button is hidden before the screen appears, so it does not flash up.
void BattlePauseMenuUiLayer::Show() {
  slowMotion_->SetVisible(false);
  BaseUi::Show();
  UpdateState();
  GetTimeline()->RunSequence(kMenu);
}

void BattlePauseMenuUiLayer::UpdateState() {
  options_.Refresh();
  // The picture is derived from the stored option, not from a flag in this class, so it cannot
  // drift away from it.
  const bool isOn = LobbyContext::GetGameOption().GetOptionBool("slow_motion");
  Util::ChangeControlButtonSprite(slowMotion_.get(),
                                  isOn ? "Graphics/Lobby/UI/Image/system/btn_check.png"
                                       : "Graphics/Lobby/UI/Image/system/btn_check_disable.png");
}

void BattlePauseMenuUiLayer::ExitMenuBtnSelector() {
  Hide();
  // The battle does not go on at once: the coordinator starts the countdown first.
  BattleCoordinator::Get()->StartResumeCount();
}

void BattlePauseMenuUiLayer::GotoMenuBtnSelector() {
  Hide();
  BattleCoordinator::Get()->Leave();
}

void BattlePauseMenuUiLayer::ShowOptionBtnSelector() {
  GetTimeline()->RunSequence(kToOptions);
}
// Only the page changes here. Slow motion has been written to the options at the touch that
// switched it, so there is nothing left to store for it.
void BattlePauseMenuUiLayer::ConfirmBtnSelector() {
  GetTimeline()->RunSequence(kToMenu);
}

void BattlePauseMenuUiLayer::SlowMotionBtnSelector() {
  GameOption& options = LobbyContext::GetGameOption();
  const bool isOn = !options.GetOptionBool("slow_motion");
  options.SetOptionBool("slow_motion", isOn);
  // Must follow the write, because it reads the option back to choose the picture.
  UpdateState();
  // Switching it off resets the time scale at once, so that a slowdown in progress does not
  // outlast the option. Switching it on changes nothing in the running battle from here.
  if (!isOn) BattleCoordinator::Get()->ResetTimeScale();
}
