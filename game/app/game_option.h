#pragma once

#include <string>

// The player's options. They are kept per user, the language per device.
class GameOption {
 public:
  void LoadGameOption();  // after each login

  // "bgm", "effect_sound", "synthesis", "slow_motion"
  bool GetOptionBool(const std::string& name) const;
  void SetOptionBool(const std::string& name, bool value);
  // "control_sensitivity", "language_opt"
  int GetOptionInt(const std::string& name) const;
  void SetOptionInt(const std::string& name, int value);

 private:
  bool* FindBool(const std::string& name);

  bool bgm_ = false, effectSound_ = false, synthesis_ = false, slowMotion_ = false;
  int controlSensitivity_ = 1;
};
