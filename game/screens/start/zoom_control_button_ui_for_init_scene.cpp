/*
 * Makes a button grow while a touch holds it and return to its layout scale when the touch ends or
 * is cancelled.
 */
#include "game/screens/start/zoom_control_button_ui_for_init_scene.h"

#include "engine/scene/action.h"
#include "engine/scene/action_manager.h"

namespace {
constexpr float kPressedScale = 1.1f;
}

bool ZoomControlButtonUiForInitScene::OnTouchBegan(const engine::Touch& touch) {
  if (!ControlButton::OnTouchBegan(touch)) return false;
  Zoom(true);
  return true;
}

void ZoomControlButtonUiForInitScene::OnTouchEnded(const engine::Touch& touch) {
  Zoom(false);
  ControlButton::OnTouchEnded(touch);
}

void ZoomControlButtonUiForInitScene::OnTouchCancelled(const engine::Touch& touch) {
  Zoom(false);
  ControlButton::OnTouchCancelled(touch);
}

// Scales are absolute, so repeated presses do not add up: 0.5 grows to 0.55 and returns to 0.5.
// The tag lets a new zoom replace the last one.
void ZoomControlButtonUiForInitScene::Zoom(bool pressed) {
  constexpr uint32_t kTag = engine::ActionManager::kNeverPausedTag;
  StopActionByTag(kTag);
  Ref<engine::Action> zoom = engine::ScaleTo(0, pressed ? baseScale_ * kPressedScale : baseScale_);
  zoom->SetActionTag(kTag);
  RunAction(zoom.get());
}
