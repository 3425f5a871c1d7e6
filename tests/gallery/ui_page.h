#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/input/control_button.h"
#include "engine/scene/layer.h"

namespace gallery {

// Screens of the game over its own tables and texts, without a server. A strip at the lower edge shows them
// one after the other.
class UiPage : public engine::Layer {
 public:
  using Shows = std::vector<std::pair<std::string, std::function<void()>>>;

  UiPage(std::function<void()> prepare, Shows shows);
  void OnEnter() override;
  void OnExit() override;

 private:
  void ShowNext();

  const std::function<void()> prepare_;
  const Shows shows_;
  size_t shown_ = 0;
  Ref<engine::ControlButton> next_;
};

}  // namespace gallery
