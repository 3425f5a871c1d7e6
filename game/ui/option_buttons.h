#pragma once

#include <array>

#include "engine/input/control_button.h"

// The buttons for sound and steering, which the lobby's settings and a battle's pause both have: they show
// the player's options and change them. The screen binds them.
class OptionButtons {
 public:
  Ref<engine::ControlButton> music, effects;
  std::array<Ref<engine::ControlButton>, 3> sensitivity;

  void Refresh();
  void ToggleMusic() { Toggle("bgm"); }
  void ToggleEffects() { Toggle("effect_sound"); }
  void SetLowSensitivity() { SetSensitivity(1); }
  void SetMediumSensitivity() { SetSensitivity(2); }
  void SetHighSensitivity() { SetSensitivity(3); }

 private:
  void Toggle(const char* option);
  void SetSensitivity(int value);
};
