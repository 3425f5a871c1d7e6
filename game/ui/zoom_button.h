#pragma once

#include <string>

#include "engine/input/control_button.h"
#include "engine/input/scroll_view.h"
#include "engine/layout/layout_client.h"
#include "engine/layout/node_loader.h"

// A button inside a scroll view: it can be tapped only where the view shows it, and a finger that scrolls the
// view taps nothing.
class ScrollViewControlButtonUi : public engine::ControlButton {
 public:
  void SetScrollView(engine::ScrollView* scrollView) { scrollView_ = scrollView; }
  bool GetScrollWasDraggred() const { return dragged_; }

  bool OnTouchBegan(const engine::Touch& touch) override;
  void OnTouchMoved(const engine::Touch& touch) override;
  void OnTouchEnded(const engine::Touch& touch) override;
  void OnTouchCancelled(const engine::Touch& touch) override;
  void OnExit() override;

 private:
  WeakRef<engine::ScrollView> scrollView_;
  bool dragged_ = false;
};

// The game's standard button: it swells under the finger and makes a sound.
class ZoomControlButtonUi : public ScrollViewControlButtonUi, public engine::LayoutClient {
 public:
  void SetActionName(const std::string& name) { actionName_ = name; }
  void SetDownSound(const std::string& effectId) { downSound_ = effectId; }
  void SetUpSound(const std::string& effectId) { upSound_ = effectId; }
  // Another node swells in the button's place.
  void SetActorObject(engine::Node* actor);
  // On windows between the two layout shapes, moves the button down to the bottom edge.
  void RevisePosition();
  void DoZoomAction(bool pressed);

  void OnLayoutLoaded(engine::Node* node, engine::NodeLoader* loader) override;
  bool OnTouchBegan(const engine::Touch& touch) override;
  void OnTouchEnded(const engine::Touch& touch) override;
  void OnTouchCancelled(const engine::Touch& touch) override;
  void OnExit() override;
  // Screens stop actions around their buttons; only the clean-up stops the button's own.
  void StopAllActions(bool cleanup = false) override;

 private:
  engine::Node* GetActor() { return actor_ ? actor_.get() : this; }
  void PlaySound(const std::string& effectId);

  std::string actionName_, downSound_, upSound_;
  WeakRef<engine::Node> actor_;  // none: the button itself
  float baseScale_ = 1;
};

// Takes "action_name", "down_sound" and "up_sound" from the layout. Game buttons that derive from the zoom
// button use it too.
template <class T>
class ZoomButtonLoaderOf : public engine::LoaderOf<T> {
 public:
  bool HandleStringProperty(engine::Node* node, const std::string& name, const std::string& value) override {
    auto* button = dynamic_cast<ZoomControlButtonUi*>(node);
    if (!button) return false;
    if (name == "action_name") return button->SetActionName(value), true;
    if (name == "down_sound") return button->SetDownSound(value), true;
    if (name == "up_sound") return button->SetUpSound(value), true;
    return engine::LoaderOf<T>::HandleStringProperty(node, name, value);
  }
};
using ZoomControlButtonUiLoader = ZoomButtonLoaderOf<ZoomControlButtonUi>;
