/*
 * Shows last week's scores: the podium, a comment with the player's own place, and up to two
 * rewards. The opening command refreshes everything before the page appears, and confirming hides
 * it by command and asks for the next home message.
 */
#include "game/screens/social/weekly_score_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr float kHalfGap = 70;  // from the middle to each of the layout's two rewards

}  // namespace

void WeeklyScoreUi::Bind(LayoutBinder& layout) {
  using Self = WeeklyScoreUi;
  for (size_t i = 0; i < podium_.size(); ++i) {
    layout.Bind("rank_friend_btn_" + std::to_string(i + 1), podium_[i]);
  }
  for (size_t i = 0; i < rewards_.size(); ++i) {
    layout.Bind("reward_btn_" + std::to_string(i + 1), rewards_[i]);
  }
  layout.Bind("comment_label", comment_);
  layout.Handle("ConfirmBtnSelector", this, &Self::ConfirmBtnSelector);
  layout.Hear(UiCommandType::kShowLastWeekScore, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kHideLastWeekScore, this, &Self::Hide);
}

void WeeklyScoreUi::OnOpened() {
  UpdateInfo();
  Show();
}

void WeeklyScoreUi::UpdateInfo() {
  const LastWeekScoreInfo& week = LobbyContext::GetLastWeekScoreInfo();
  const std::string name = Me().GetNickName();
  comment_->SetCaption(
      week.myRank < 1
          ? Util::FormatText(ClientDb::GetCaption("last_weekly_score_reward2"), {name})
          : Util::FormatText(ClientDb::GetCaption("last_weekly_score_reward"), {name, week.myRank}));
  for (size_t i = 0; i < podium_.size(); ++i) {
    // Places count from 1, so top[0] becomes place 1. An empty user id makes the row hide.
    podium_[i]->SetRankUserData({static_cast<int>(i) + 1, week.top[i].userId, week.top[i].score});
  }
  for (size_t i = 0; i < rewards_.size(); ++i) {
    // Buttons beyond the number of rewards are hidden; rewards beyond the second are not shown.
    rewards_[i]->SetVisible(i < week.rewards.size());
    if (i < week.rewards.size()) rewards_[i]->SetAssetData(week.rewards[i]);
  }
  // A single reward moves 70 to the right, into the middle between the two. Otherwise the button
  // goes back to 0, as an earlier opening may have moved it.
  rewards_[0]->SetPosition(week.rewards.size() == 1 ? kHalfGap : 0, 0);
}

void WeeklyScoreUi::ConfirmBtnSelector() {
  PostUiCommand(UiCommandType::kHideLastWeekScore);
  PostUiCommand(UiCommandType::kShowNextHomeMessage);
}
