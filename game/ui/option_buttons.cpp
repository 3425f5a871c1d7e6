#include "game/ui/option_buttons.h"

#include <string>

#include "game/app/game_option.h"
#include "game/app/util_scene.h"
#include "game/data/lobby_context.h"

namespace {

void SetPicture(const Ref<engine::ControlButton>& button, const char* name) {
  Util::ChangeControlButtonSprite(button.get(), std::string("Graphics/Lobby/UI/Image/system/") + name);
}

}  // namespace

void OptionButtons::Refresh() {
  const GameOption& options = LobbyContext::GetGameOption();
  const auto getSwitch = [&options](const char* option) {
    return options.GetOptionBool(option) ? "system_btn_on.png" : "system_btn_off.png";
  };
  SetPicture(music, getSwitch("bgm"));
  SetPicture(effects, getSwitch("effect_sound"));

  const int chosen = options.GetOptionInt("control_sensitivity");
  if (chosen < 1 || chosen > 3) return;
  for (int value = 1; value <= 3; ++value) {
    SetPicture(sensitivity[value - 1], value == chosen ? "system_sensitivity_s_btn_check.png"
                                                       : "system_sensitivity_s_btn_uncheck.png");
  }
}

void OptionButtons::Toggle(const char* option) {
  GameOption& options = LobbyContext::GetGameOption();
  options.SetOptionBool(option, !options.GetOptionBool(option));
  Refresh();
}

void OptionButtons::SetSensitivity(int value) {
  GameOption& options = LobbyContext::GetGameOption();
  if (options.GetOptionInt("control_sensitivity") == value) return;
  options.SetOptionInt("control_sensitivity", value);
  Refresh();
}
