/*
 * Opens and closes a small menu of game service buttons by playing the "show" and "hide"
 * sequences. The menu command and signing out both go through SetOpen, which keeps the state in
 * open_. The other two buttons pass the tap on to the platform service and leave the menu as it
 * is.
 */
#include "game/screens/social/platform_game_service_button_ui.h"

#include <utility>

#include "engine/layout/timeline_manager.h"
#include "game/platform/platform_game_service.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void PlatformGameServiceButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_achievement", achievements_);
  layout.Bind("btn_leaderboard", leaderboards_);
  layout.Bind("btn_pgs_logout", signOut_);
  layout.Bind("root_node", root_);
  layout.Bind("node_android", android_);
  layout.Bind("node_ios", ios_);
  layout.Handle("AchievementSelector", this, &PlatformGameServiceButtonUi::AchievementSelector);
  layout.Handle("LeaderboardSelector", this, &PlatformGameServiceButtonUi::LeaderboardSelector);
  layout.Handle("PGSLogoutSelector", this, &PlatformGameServiceButtonUi::PGSLogoutSelector);
  layout.Sequence("show");
  layout.Sequence("hide");
  layout.Hear(UiCommandType::kSetGameServiceMenuVisible, this, &PlatformGameServiceButtonUi::SetOpen);
}

void PlatformGameServiceButtonUi::OnNodesLoaded() {
  android_->SetVisible(true);
  ios_->SetVisible(false);
}

void PlatformGameServiceButtonUi::SetOpen(bool open) {
  // std::exchange stores the new state and returns the old one, so a request for the state the
  // menu already has ends here and plays no sequence twice.
  if (std::exchange(open_, open) == open) return;
  GetTimeline()->RunSequence(open ? "show" : "hide");
}

void PlatformGameServiceButtonUi::AchievementSelector() {
  PlatformGameService::ShowAchievement();
}

void PlatformGameServiceButtonUi::LeaderboardSelector() {
  PlatformGameService::ShowLeaderboard();
}

void PlatformGameServiceButtonUi::PGSLogoutSelector() {
  PlatformGameService::Disconnect();
  SetOpen(false);
}
