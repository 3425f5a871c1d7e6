/*
 * Turns touches on a button into control events, a swelling actor and sounds. The zoom button's
 * handlers run the animation and leave the touch to the scroll view layer below, which refuses
 * touches outside the visible box and turns a scrolling finger's tap into a cancel. dragged_
 * carries that decision from move to end, while baseScale_ is the size to which the actor returns.
 */
#include "game/ui/zoom_button.h"

#include <utility>

#include "engine/scene/action_manager.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/ui/control_button_action.h"
#include "game/ui/ui_manager.h"
#include "game/ui/window_shape.h"

namespace {

constexpr uint32_t kZoomActionTag = engine::ActionManager::kNeverPausedTag;

// In the start-up scene there is no screen manager yet.
Ref<engine::Action> MakeStartUpAction(bool pressed, float baseScale) {
  // With a baseScale of 0.5 a press goes from 0.5 to 0.55 and a release from 0.55 to 0.5.
  const float from = pressed ? baseScale : 1.1f * baseScale, to = pressed ? 1.1f * baseScale : baseScale;
  return engine::Sequence({engine::ScaleTo(0, from), engine::ScaleTo(0, to)});
}

}  // namespace

bool ScrollViewControlButtonUi::OnTouchBegan(const engine::Touch& touch) {
  const Ref<engine::ScrollView> scrollView = scrollView_.Lock();
  // Without a living scroll view there is no box to check.
  if (scrollView && !scrollView->GetViewBoxInWindow().Contains(touch.location)) return false;
  return ControlButton::OnTouchBegan(touch);
}

void ScrollViewControlButtonUi::OnTouchMoved(const engine::Touch& touch) {
  ControlButton::OnTouchMoved(touch);
  const Ref<engine::ScrollView> scrollView = scrollView_.Lock();
  if (!scrollView || !scrollView->HasBegunToScroll()) return;
  // Remembered until the finger lifts, so that the release does not count as a tap even if it ends
  // inside the button.
  dragged_ = true;
  SendControlEvent(engine::kTouchCancel);
}

void ScrollViewControlButtonUi::OnTouchEnded(const engine::Touch& touch) {
  pushed_ = false;
  SetHighlighted(false);
  if (std::exchange(dragged_, false)) {
    SendControlEvent(engine::kTouchCancel);
  } else {
    SendControlEvent(IsTouchInside(touch) ? engine::kTouchUpInside : engine::kTouchUpOutside);
  }
}

void ScrollViewControlButtonUi::OnTouchCancelled(const engine::Touch& touch) {
  dragged_ = false;
  ControlButton::OnTouchCancelled(touch);
}

void ScrollViewControlButtonUi::OnExit() {
  dragged_ = false;
  ControlButton::OnExit();
}

// Takes the actor's scale at this moment as its resting size, so the actor must not be null or
// swollen. OnLayoutLoaded overwrites that size with the button's own, so call this after it.
void ZoomControlButtonUi::SetActorObject(engine::Node* actor) {
  actor_ = actor;
  baseScale_ = actor->GetScale();
}

// Moves relative to the current place: with 50 to spare, a y of 300 becomes 250, and a second call
// makes it 200.
void ZoomControlButtonUi::RevisePosition() {
  SetPositionY(GetPositionY() - GetExtraWindowHeight());
}

void ZoomControlButtonUi::OnLayoutLoaded(engine::Node*, engine::NodeLoader*) {
  baseScale_ = GetScale();
}

bool ZoomControlButtonUi::OnTouchBegan(const engine::Touch& touch) {
  if (!ScrollViewControlButtonUi::OnTouchBegan(touch)) return false;
  DoZoomAction(true);
  PlaySound(downSound_);
  return true;
}

void ZoomControlButtonUi::OnTouchEnded(const engine::Touch& touch) {
  DoZoomAction(false);
  ScrollViewControlButtonUi::OnTouchEnded(touch);
  PlaySound(upSound_);
}

void ZoomControlButtonUi::OnTouchCancelled(const engine::Touch& touch) {
  DoZoomAction(false);
  ScrollViewControlButtonUi::OnTouchCancelled(touch);
}

void ZoomControlButtonUi::OnExit() {
  // A row in the pool would come back swollen, and keep the shared action from every other button meanwhile.
  engine::Node* actor = GetActor();
  // After a release pushed_ is false, but the action may still hold the actor at another size.
  if (pushed_ || actor->GetActionByTag(kZoomActionTag)) {
    actor->StopActionByTag(kZoomActionTag);
    actor->SetScale(baseScale_);
  }
  ScrollViewControlButtonUi::OnExit();
}

void ZoomControlButtonUi::StopAllActions(bool cleanup) {
  if (cleanup) ControlButton::StopAllActions(cleanup);
}

void ZoomControlButtonUi::DoZoomAction(bool pressed) {
  if (actionName_.empty()) return;
  engine::Node* actor = GetActor();
  // An earlier press or release must not go on scaling the actor beside the new action.
  actor->StopActionByTag(kZoomActionTag);
  UiManager* manager = UiManager::Get();
  const Ref<engine::Action> action =
      manager ? manager->GetButtonActions().GetButtonAction(actionName_, pressed, baseScale_)
              : MakeStartUpAction(pressed, baseScale_);
  if (action) {
    action->SetActionTag(kZoomActionTag);
    actor->RunAction(action.get());
  } else if (!pressed) {
    actor->SetScale(baseScale_);  // another button is playing it
  }
}

void ZoomControlButtonUi::PlaySound(const std::string& effectId) {
  AudioManager* audio = effectId.empty() ? nullptr : CommonContext::GetAudioManager();
  if (audio) audio->PlaySound(effectId);
}
