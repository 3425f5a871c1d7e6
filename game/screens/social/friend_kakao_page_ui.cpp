/*
 * Frames the weekly ranking with the time left and the player's summon points. OnNodesLoaded finds
 * the list inside the scroll view and gives it a scroll bar; each Show then refreshes both labels
 * and rebuilds the ranking.
 */
#include "game/screens/social/friend_kakao_page_ui.h"

#include "game/app/util_text.h"
#include "game/data/user_data.h"
#include "game/screens/social/player_row.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void FriendKakaoPageUi::Bind(LayoutBinder& layout) {
  using Self = FriendKakaoPageUi;
  layout.Bind("ranking_scrollview_conn", view_);
  layout.Bind("remain_weekly_time_label", remainTime_);
  layout.Bind("summon_point_label_conn", summonPoints_);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  // The points are read from the user data, which must hold the new value before this command is
  // posted.
  layout.Hear(UiCommandType::kPlatformFriendGiftSent, this, &Self::UpdateSummonPoint);
}

void FriendKakaoPageUi::OnNodesLoaded() {
  view_->SetBounce(false);
  list_ = GetListIn<FriendKakaoPageRankingNodeListUi>(view_.get());
  list_->SetScrollBar(ScrollBarUi::AddToPage(this, view_.get()).get(), view_.get());
  // Keeps the remaining time running, once a second.
  Schedule(&FriendKakaoPageUi::UpdateRemainWeeklyTime, 1.0f);
  Hide();
}

void FriendKakaoPageUi::Show() {
  BaseUi::Show();
  UpdateSummonPoint();
  // Called directly so that the label is right at once, not after the next tick. The argument is
  // not used.
  UpdateRemainWeeklyTime(0);
  list_->ShowRanking();
}

void FriendKakaoPageUi::UpdateSummonPoint() {
  summonPoints_->SetCaption(Util::Int2Str(Me().GetSummonPoint()));
}

void FriendKakaoPageUi::UpdateRemainWeeklyTime(float) {
  remainTime_->SetCaption(GetRemainWeeklyTimeText());
}

void FriendKakaoPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
