#include "game/ui/control_button_action.h"

#include <algorithm>
#include <string_view>

#include "engine/base/window_size.h"
#include "game/app/util_file.h"

namespace {

struct ScaleStep {
  float scale, duration;
};

// The step that comes first takes no time: the button snaps to it.
std::vector<ScaleStep> ReadSteps(const pugi::xml_node& action, bool backwards) {
  std::vector<pugi::xml_node> children;
  for (const pugi::xml_node& child : action.children()) {
    if (child.type() == pugi::node_element) children.push_back(child);
  }
  if (backwards) std::reverse(children.begin(), children.end());

  std::vector<ScaleStep> steps;
  for (size_t i = 0; i < children.size(); ++i) {
    if (std::string_view(children[i].attribute("type").value()) != "scale") continue;
    steps.push_back({children[i].attribute("scale").as_float(),
                     i == 0 ? 0 : children[i].attribute("duration").as_float()});
  }
  return steps;
}

Ref<engine::Action> MakeAction(const std::vector<ScaleStep>& steps, float factor) {
  std::vector<Ref<engine::Action>> actions;
  for (const ScaleStep& step : steps) actions.push_back(engine::ScaleTo(step.duration, step.scale * factor));
  return engine::Sequence(std::move(actions));
}

}  // namespace

void ControlButtonActionFactory::Init() {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/control_button_action.xml", document);
  const float windowScale = engine::GetUiScale();
  for (const pugi::xml_node& action : document.child("root").children("action")) {
    const std::vector<ScaleStep> press = ReadSteps(action, false), release = ReadSteps(action, true);
    sets_.try_emplace(action.attribute("action_name").value(),
                      ActionSet{MakeAction(press, 1), MakeAction(release, 1), MakeAction(press, windowScale),
                                MakeAction(release, windowScale)});
  }
}

engine::Action* ControlButtonActionFactory::GetButtonAction(const std::string& name, bool pressed,
                                                            float baseScale) const {
  const auto found = sets_.find(name.empty() ? "default" : name);
  if (found == sets_.end()) return nullptr;
  const ActionSet& set = found->second;
  const Ref<engine::Action>& action = baseScale == 1
                                          ? (pressed ? set.press : set.release)
                                          : (pressed ? set.pressInWindowScale : set.releaseInWindowScale);
  return action->GetHoldCount() == 1 ? action.get() : nullptr;
}
