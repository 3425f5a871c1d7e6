#pragma once

#include "game/ui/boxes/box_base.h"

// A box in which something is unpacked: its confirm button comes when the lid is open.
class MessageBoxUi::OpeningBox : public BaseMessageBox {
 public:
  // The lid opens; what was inside glitters until the box is closed.
  static constexpr const char* kOpeningSequence = "open_randombox_01";
  static constexpr const char* kOpenSequence = "open_randombox_02";
  static constexpr const char* kCloseSequence = "open_randombox_stop";

  using BaseMessageBox::BaseMessageBox;
  void Bind(LayoutBinder& layout) override;
  void Show() override;
  void Hide() override;
  void CompletedAnimation(const std::string& sequence) override;

 protected:
  Ref<ZoomControlButtonUi> confirm_;

 private:
  bool isOpening_ = false;
};
