#pragma once

#include <functional>
#include <optional>

#include "engine/scene/node.h"

// Hands one finger's movements to whoever is steered by it, wherever on the window it lies. Others are
// ignored until it lifts.
class FingerFollower : public engine::Node {
 public:
  // The way since the last call, in points of the window by the player's option "control_sensitivity".
  using Listener = std::function<void(engine::Vec2 way)>;

  explicit FingerFollower(Listener listener) : listener_(std::move(listener)) { SetTouchEnabled(true); }

  engine::TouchRole GetTouchRole() const override { return engine::TouchRole::kListener; }
  bool OnTouchBegan(const engine::Touch& touch) override;
  void OnTouchMoved(const engine::Touch& touch) override;
  void OnTouchEnded(const engine::Touch& touch) override;

 private:
  Listener listener_;
  std::optional<int> touchId_;
};
