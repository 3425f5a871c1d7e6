/*
 * Folds two buttons out and in; taps and the fold command change closed_, and the end of one
 * animation starts the next.
 */
#pragma once

#include "engine/scene/node.h"
#include "game/ui/layout_binder.h"
#include "game/ui/ui_command.h"
#include "game/ui/zoom_button.h"

// The home page's fold-out buttons: the game's music, and the attendance board.
class QuickSelectButtonUi : public engine::Node, public BoundLayout, public UiCommandHandler {
 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void Fold();
  void QuickSwitchSelector();
  void SoundCloudSelector();
  void AttendanceCheckSelector();
  void AnimationCompleteCb(const std::string& name);
  void Play(const std::string& sequence);
  void ShowButtons(bool shown);

  Ref<ZoomControlButtonUi> music_, attendance_;
  // True at the start to match OnNodesLoaded, which hides the buttons.
  bool closed_ = true;
};
