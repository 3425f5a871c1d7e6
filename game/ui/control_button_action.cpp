/*
 * Turns the button animations of an XML file into actions. Init has to run first and reads each
 * action's steps in both orders, forwards for the press and backwards for the release.
 * GetButtonAction builds the pair for a base scale when first asked and keeps it, so later calls
 * share the same objects.
 */
#include "game/ui/control_button_action.h"

#include <algorithm>
#include <string_view>

#include "game/app/util_file.h"

// The step that comes first takes no time: the button snaps to it.
std::vector<ControlButtonActionFactory::ScaleStep> ControlButtonActionFactory::ReadSteps(
    const pugi::xml_node& action, bool backwards) {
  std::vector<pugi::xml_node> children;
  for (const pugi::xml_node& child : action.children()) {
    if (child.type() == pugi::node_element) children.push_back(child);
  }
  if (backwards) std::reverse(children.begin(), children.end());

  std::vector<ScaleStep> steps;
  // Steps of 1 (0.1 s) and 0.9 (0.2 s) press as a snap to 1, then 0.9 in 0.2 s; they release as a
  // snap to 0.9, then 1 in 0.1 s. Children of other types count in `i` too.
  for (size_t i = 0; i < children.size(); ++i) {
    if (std::string_view(children[i].attribute("type").value()) != "scale") continue;
    steps.push_back({children[i].attribute("scale").as_float(),
                     i == 0 ? 0 : children[i].attribute("duration").as_float()});
  }
  return steps;
}

Ref<engine::Action> ControlButtonActionFactory::MakeAction(const std::vector<ScaleStep>& steps,
                                                           float baseScale) {
  std::vector<Ref<engine::Action>> actions;
  for (const ScaleStep& step : steps) {
    actions.push_back(engine::ScaleTo(step.duration, step.scale * baseScale));
  }
  return engine::Sequence(std::move(actions));
}

void ControlButtonActionFactory::Init() {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/control_button_action.xml", document);
  for (const pugi::xml_node& action : document.child("root").children("action")) {
    // The first action of a name wins; later ones are dropped.
    sets_.try_emplace(action.attribute("action_name").value(),
                      ActionSet{ReadSteps(action, false), ReadSteps(action, true), {}});
  }
}

engine::Action* ControlButtonActionFactory::GetButtonAction(const std::string& name, bool pressed,
                                                            float baseScale) {
  const auto found = sets_.find(name.empty() ? "default" : name);
  if (found == sets_.end()) return nullptr;
  ActionSet& set = found->second;
  const auto [actions, isNew] = set.byBaseScale.try_emplace(baseScale);
  if (isNew) actions->second = {MakeAction(set.press, baseScale), MakeAction(set.release, baseScale)};
  const Ref<engine::Action>& action = pressed ? actions->second.press : actions->second.release;
  // One hold is the map's own, a second means that the action is in use. The map also keeps the
  // returned pointer alive.
  return action->GetHoldCount() == 1 ? action.get() : nullptr;
}
