#pragma once

#include <map>
#include <string>

#include "engine/scene/action.h"

// The animations that buttons play while they are pressed and released, from
// "GameRes/control_button_action.xml". All buttons share them, one at a time.
class ControlButtonActionFactory {
 public:
  void Init();

  // None when the name is unknown or the action is running on another button. "" is "default". Buttons of a
  // scale other than 1 get the steps for this window's width.
  engine::Action* GetButtonAction(const std::string& name, bool pressed, float baseScale) const;

 private:
  struct ActionSet {
    Ref<engine::Action> press, release, pressInWindowScale, releaseInWindowScale;
  };
  std::map<std::string, ActionSet> sets_;
};
