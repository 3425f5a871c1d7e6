#pragma once

#include <functional>
#include <string>

#include "engine/layout/timeline_manager.h"

// Hands the name of every sequence that ended to a function.
class AnimationManagerDelegate : public engine::TimelineDelegate {
 public:
  explicit AnimationManagerDelegate(std::function<void(const std::string&)> onEnd)
      : onEnd_(std::move(onEnd)) {}
  void OnSequenceEnded(const std::string& name) override {
    if (onEnd_) onEnd_(name);
  }

 private:
  std::function<void(const std::string&)> onEnd_;
};
