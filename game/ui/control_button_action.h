#pragma once

#include <map>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "engine/scene/action.h"

// The animations that buttons play while they are pressed and released, from
// "GameRes/control_button_action.xml". All buttons of one size share them, one at a time.
class ControlButtonActionFactory {
 public:
  void Init();

  // None when the name is unknown or the action is running on another button. "" is "default". The steps are
  // those of a button whose scale is 1 at rest, times `baseScale`.
  engine::Action* GetButtonAction(const std::string& name, bool pressed, float baseScale);

 private:
  struct ScaleStep {
    float scale, duration;
  };
  struct Actions {
    Ref<engine::Action> press, release;
  };
  struct ActionSet {
    std::vector<ScaleStep> press, release;
    std::map<float, Actions> byBaseScale;
  };
  static std::vector<ScaleStep> ReadSteps(const pugi::xml_node& action, bool backwards);
  static Ref<engine::Action> MakeAction(const std::vector<ScaleStep>& steps, float baseScale);

  std::map<std::string, ActionSet> sets_;
};
