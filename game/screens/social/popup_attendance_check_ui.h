#pragma once

#include <array>

#include "game/screens/social/attendance_icon_ui.h"
#include "game/ui/base_ui.h"

// The attendance board: 25 days of gifts, with a mark on each day that the player came.
class PopupAttendanceCheckUi : public BaseUi {
 public:
  PopupAttendanceCheckUi() : BaseUi(UiId::kPopupAttendanceCheckUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened(bool animate);
  void SetAttendanceData(AttendanceType board, int today);
  void ExitBtnSelector();

  std::array<Ref<AttendanceIconUi>, 25> days_;
  Ref<engine::TextLabel> greeting_, warning_;
  bool animate_ = false;  // opened by the home page's queue, to mark a new day
};
