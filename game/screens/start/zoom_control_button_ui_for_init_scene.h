#pragma once

#include "engine/input/control_button.h"
#include "engine/layout/layout_client.h"

// A button that grows while it is held, for the screens that come before the game's own press animations.
class ZoomControlButtonUiForInitScene : public engine::ControlButton, public engine::LayoutClient {
 public:
  void OnLayoutLoaded(engine::Node*, engine::NodeLoader*) override { baseScale_ = GetScale(); }
  bool OnTouchBegan(const engine::Touch& touch) override;
  void OnTouchEnded(const engine::Touch& touch) override;
  void OnTouchCancelled(const engine::Touch& touch) override;
  // Only the clean-up stops the button's own animation.
  void StopAllActions(bool cleanup = false) override {
    if (cleanup) ControlButton::StopAllActions(true);
  }

 private:
  void Zoom(bool pressed);
  float baseScale_ = 1;
};
