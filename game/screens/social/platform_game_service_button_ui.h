#pragma once

#include "game/ui/layout_binder.h"
#include "game/ui/ui_command.h"
#include "game/ui/zoom_button.h"

// The drop-down of the phone's game services on the home page: achievements, leaderboards, sign out.
class PlatformGameServiceButtonUi : public engine::Node, public BoundLayout, public UiCommandHandler {
 public:
  bool IsOpen() const { return open_; }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SetOpen(bool open);
  void AchievementSelector();
  void LeaderboardSelector();
  void PGSLogoutSelector();

  Ref<ZoomControlButtonUi> achievements_, leaderboards_, signOut_;
  Ref<engine::Node> root_, android_, ios_;
  bool open_ = false;
};
