/*
 * Shows the attendance board for the player's current reward day. The show command says whether
 * today's mark is animated, SetAttendanceData gives each icon its state, and the exit button hides
 * the board through a command.
 */
#include "game/screens/social/popup_attendance_check_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

void PopupAttendanceCheckUi::Bind(LayoutBinder& layout) {
  layout.Bind("label_count_desc", greeting_);
  layout.Bind("delete_warning_label_conn", warning_);
  for (size_t i = 0; i < days_.size(); ++i) {
    // The names in the layout count from 1, the array from 0.
    layout.Bind("ccb_attendance_" + std::to_string(i + 1), days_[i]);
  }
  layout.Handle("ExitBtnSelector", this, &PopupAttendanceCheckUi::ExitBtnSelector);
  layout.Hear(UiCommandType::kShowAttendanceBoard, this, &PopupAttendanceCheckUi::OnOpened);
  layout.Hear(UiCommandType::kHideAttendanceBoard, this, &PopupAttendanceCheckUi::Hide);
}

void PopupAttendanceCheckUi::OnNodesLoaded() {
  warning_->SetCaption(ClientDb::GetCaption("delete_warning"));
  Hide();
}

void PopupAttendanceCheckUi::OnOpened(bool animate) {
  // Must be set before SetAttendanceData, which picks today's mark by it, and is read again on
  // exit.
  animate_ = animate;
  SetAttendanceData(AttendanceType(Me().GetAttendanceType()), Me().GetAttendanceRewardDay());
  Show();
}

void PopupAttendanceCheckUi::SetAttendanceData(AttendanceType board, int today) {
  using enum AttendanceAnimationType;
  const bool cameBack = board == AttendanceType::kComeback;
  greeting_->SetCaption(Util::FormatText(
      ClientDb::GetCaption(cameBack ? "attendance_comeback_desc" : "attendance_check_desc"), {today}));
  for (int day = 1; day <= static_cast<int>(days_.size()); ++day) {
    const auto todaysMark = animate_ ? kAttendedNow : kAttended;
    // With today at 3, days 1 and 2 are attended, day 3 gets today's mark, and days 4 to 25 lie
    // ahead.
    days_[day - 1]->SetData(board, day, day < today ? kAttended : day == today ? todaysMark : kAhead);
  }
}

void PopupAttendanceCheckUi::ExitBtnSelector() {
  // A board opened without animation closes without asking for the next message.
  if (animate_) PostUiCommand(UiCommandType::kShowNextHomeMessage);
  PostUiCommand(UiCommandType::kHideAttendanceBoard);
}
