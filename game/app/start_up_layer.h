#pragma once

#include <string>

#include "game/data/game_types.h"

namespace engine {
class Node;
class TimelineManager;
}  // namespace engine

// The layer that runs the start-up, as its scene sees it; the screen itself lies with the other screens.
class StartUpLayer {
 public:
  virtual ~StartUpLayer() = default;
  virtual void SetMessageBox(engine::Node* box) = 0;
  virtual void SetArgument(const std::string& id, const std::string& password) = 0;
  virtual void SetLoginWay(LoginWay way) = 0;
  virtual void InitialHide() = 0;
  virtual void StartAnimation(engine::TimelineManager* timeline) = 0;
};
