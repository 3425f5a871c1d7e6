/*
 * Declares a dialog whose type decides what its single text field is for, and which is driven by
 * commands from outside, by its two buttons and by the editing events of the field.
 */
#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/input/edit_box.h"
#include "game/ui/base_ui.h"

enum class InputMessageBoxType : int { kNone = 0, kNickname = 1, kCoupon = 2 };

// Where the player types a new nickname or a coupon code. Its text field makes room for every message box
// that comes up above it.
class InputMessageBoxUi : public BaseUi, private engine::EditBoxDelegate {
 public:
  InputMessageBoxUi() : BaseUi(UiId::kInputMessageBoxUi) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnEditingBegan(engine::EditBox* box) override;
  void OnReturn(engine::EditBox* box) override;

  // type_ keeps its last value after hiding, so the visibility test is what makes late commands
  // for a closed dialog do nothing.
  bool IsOpenFor(InputMessageBoxType type) const { return IsVisible() && type_ == type; }
  void OnOpened(InputMessageBoxType type);
  void OnNicknameChanged();
  void HideNicknameInput();
  void ShowNicknameInput();
  void OnCouponReplied(bool accepted);
  void ShowCouponInput();
  void OnCouponUsed();
  void SetVisibleEditBox(bool visible);
  void SetTexts(const std::string& titleId, const std::string& firstId, const std::string& secondId);
  void ConfirmBtnSelector();
  void CancelBtnSelector();
  void TryRequestUpdateNickName();
  void TryRequestInputCoupon();

  Ref<engine::Node> editBoxPosition_;
  // Made in OnNodesLoaded, while the layout binds the other nodes. Show and Hide both use it.
  Ref<engine::EditBox> editBox_;
  Ref<engine::TextLabel> title_, firstDescription_, secondDescription_;
  Ref<engine::ControlButton> confirm_, cancel_;
  InputMessageBoxType type_ = InputMessageBoxType::kNone;
};
