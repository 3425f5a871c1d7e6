/*
 * Folds two buttons out and in with chained animations. A tap flips closed_ and plays open or
 * close; when that sequence ends, AnimationCompleteCb goes on with show or hide. The buttons
 * become visible only after open has ended, and are hidden before close starts. The fold command
 * skips close and goes straight to hide.
 */
#include "game/screens/start/quick_select_button_ui.h"

#include "game/app/util_game.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void QuickSelectButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_sound_cloud", music_);
  layout.Bind("btn_attendance_check", attendance_);
  layout.Handle("QuickSwitchSelector", this, &QuickSelectButtonUi::QuickSwitchSelector);
  layout.Handle("SoundCloudSelector", this, &QuickSelectButtonUi::SoundCloudSelector);
  layout.Handle("AttendanceCheckSelector", this, &QuickSelectButtonUi::AttendanceCheckSelector);
  for (const char* name : {"open", "close", "show", "hide"}) layout.Sequence(name);
  layout.Hear(UiCommandType::kFoldQuickButtons, this, &QuickSelectButtonUi::Fold);
}

void QuickSelectButtonUi::OnNodesLoaded() {
  GetTimeline()->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& name) {
                               AnimationCompleteCb(name);
                             }).get());
  ShowButtons(false);
}

// Unlike a tap, this doesn't post kQuickButtonsFolded. When the buttons are already folded,
// closed_ stays true and hide is played again.
void QuickSelectButtonUi::Fold() {
  closed_ = true;
  ShowButtons(false);
  Play("hide");
}

void QuickSelectButtonUi::QuickSwitchSelector() {
  // From the initial true, the first tap gives false and plays open, the second gives true and
  // plays close.
  closed_ = !closed_;
  if (closed_) ShowButtons(false);
  Play(closed_ ? "close" : "open");
  // Wide windows have room for these buttons only where the character button stands.
  if (LobbyContext::GetResourceType() != 0) return;
  PostUiCommand(closed_ ? UiCommandType::kQuickButtonsFolded : UiCommandType::kQuickButtonsUnfolded);
}

void QuickSelectButtonUi::AnimationCompleteCb(const std::string& name) {
  // The ends of show and hide match neither branch, so the chain stops there.
  if (name == "open") {
    Play("show");
    ShowButtons(true);
  } else if (name == "close") {
    Play("hide");
  }
}

void QuickSelectButtonUi::SoundCloudSelector() {
  Util::ExternalBrowserOpenURL(LobbyConst::Get().sound_cloud_url, false, false);
}

void QuickSelectButtonUi::AttendanceCheckSelector() {
  PostUiCommand(UiCommandType::kShowAttendanceBoard, false);
}

void QuickSelectButtonUi::Play(const std::string& sequence) {
  GetTimeline()->RunSequence(sequence);
}

void QuickSelectButtonUi::ShowButtons(bool shown) {
  for (const auto& button : {music_, attendance_}) {
    button->SetVisible(shown);
  }
}
