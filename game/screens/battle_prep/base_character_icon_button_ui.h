/*
 * Declares a button for one pilot, whose owner sets the index, the marks and the callback. The
 * button does not choose by itself: a touch only reports the index, and the owner then moves the
 * selected mark.
 */
#pragma once

#include <functional>

#include "engine/draw/sprite.h"
#include "engine/input/control_button.h"
#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"

// The face of a pilot to choose. It tells who is chosen, in use, new, and still to be invited.
class BaseCharacterIconButtonUi : public engine::Layer, public BoundLayout {
 public:
  using Callback = std::function<void(int baseCharacter)>;

  void SetData(int baseCharacter);
  void SetVisibleSelectedMark(bool visible);
  void SetVisibleUsingMark(bool visible) { usingMark_->SetVisible(visible); }
  void SetVisibleNewMark(bool visible) { newMark_->SetVisible(visible); }
  // Reads ownership at the time of the call, so it has to be called again when a pilot has been
  // gained.
  void UpdateLockState();
  int GetBaseCharacterIdx() const { return baseCharacter_; }
  // A new callback replaces the old one. With none set, a touch does nothing.
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetTouchEnabled(bool enabled) override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SelfBtnSelector();

  Ref<engine::ControlButton> button_;
  Ref<engine::Sprite> face_, selectedMark_, lock_;
  Ref<engine::Node> usingMark_, newMark_;
  // 0 stands for no pilot yet.
  int baseCharacter_ = 0;
  Callback callback_;
};
