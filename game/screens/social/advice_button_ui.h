#pragma once

#include "engine/input/control_button.h"
#include "game/ui/layout_binder.h"

// A button with which the character offers advice. What a press does is its owner's affair.
class AdviceButtonUi : public engine::Node, public BoundLayout {
 public:
  void SetCallbackFunc(engine::ControlHandler callback) { callback_ = std::move(callback); }

 private:
  void Bind(LayoutBinder& layout) override {
    layout.Bind("advice_by_condition_btn", button_);
    layout.Handle("AdviceByConditionBtnSelector", this, &AdviceButtonUi::AdviceByConditionBtnSelector);
  }
  void AdviceByConditionBtnSelector(engine::Object* sender, unsigned event) {
    const engine::ControlHandler callback = callback_;  // it may be replaced while it runs
    if (callback) callback(sender, event);
  }

  engine::ControlHandler callback_;
  Ref<engine::ControlButton> button_;
};
