/*
 * Shows how last week's league ended, for the general or the insane league. The opening command
 * carries the category, which decides where podium, place and rewards are read from; both ways
 * then share the same comment and reward display. Confirming posts the hide command, which this
 * page itself hears, and then asks for the next home message.
 */
#include "game/screens/social/weekly_league_ranking_ui.h"

#include <utility>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/social/league_title.h"
#include "game/ui/ui_command_type.h"

void WeeklyLeagueRankingUi::Bind(LayoutBinder& layout) {
  using Self = WeeklyLeagueRankingUi;
  for (size_t i = 0; i < podium_.size(); ++i) {
    layout.Bind("rank_friend_btn_" + std::to_string(i + 1), podium_[i]);
  }
  layout.Bind("reward_btn", reward_);
  layout.Bind("comment_label", comment_);
  layout.Bind("reward_desc_label", rewardComment_);
  layout.Bind("league_name_image", title_);
  layout.Handle("ConfirmBtnSelector", this, &Self::ConfirmBtnSelector);
  layout.Hear(UiCommandType::kShowLastWeekLeagueRanking, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kHideLastWeekLeagueRanking, this, &Self::Hide);
}

void WeeklyLeagueRankingUi::OnNodesLoaded() {
  rewardComment_->SetCaption(ClientDb::GetCaption("league_reward_desc"));
  Hide();
}

void WeeklyLeagueRankingUi::OnOpened(const DataStream& values) {
  // Stands for no category. With it the page stays as it is and isn't shown.
  constexpr int kNone = 3;
  int category = kNone;
  values.Read(category);
  if (category == kNone) return;
  if (category == static_cast<int>(LeagueSubcategory::kInsane)) {
    ShowInsaneLeague();
  } else {
    ShowGeneralLeague();
  }
  Show();
}

void WeeklyLeagueRankingUi::ShowGeneralLeague() {
  const LastWeekLeagueRankingInfo& week = LobbyContext::GetLastWeekLeagueRankingInfo();
  int place = 0, total = 0, newPlace = 0, newTotal = 0;
  // The call fills all four numbers; this page needs only the player's place.
  LobbyContext::GetLeagueInfo(place, total, newPlace, newTotal);
  ShowLeagueTitle(title_, Me().GetLastWeeklyLeagueType());
  ShowComment(place);
  for (size_t i = 0; i < podium_.size(); ++i) {
    podium_[i]->SetRankUserData(static_cast<int>(i) + 1, week.top[i], LeagueSubcategory::kGeneral);
  }
  ShowReward(week.rewards);
}

void WeeklyLeagueRankingUi::ShowInsaneLeague() {
  const auto& top = Me().GetWeeklyLeagueInsaneTopRankData();
  ShowLeagueTitle(title_, kInsaneLeague);
  ShowComment(Me().GetWeeklyInsaneInfo().lastRank);
  for (size_t i = 0; i < podium_.size(); ++i) {
    // The list may hold fewer than three pilots. With two, the third row gets an empty record,
    // whose empty user id makes it hide.
    podium_[i]->SetRankUserData(static_cast<int>(i) + 1, i < top.size() ? top[i] : LeagueRankingUserData{},
                                LeagueSubcategory::kInsane);
  }
  // The rewards are moved out and an empty list is left behind, so opening the page again shows no
  // reward unless new ones have been stored.
  ShowReward(std::exchange(Me().GetWeeklyInsaneInfo().lastWeekRewards, {}));
}

void WeeklyLeagueRankingUi::ShowComment(int place) {
  const std::string name = Me().GetNickName();
  comment_->SetCaption(
      place < 1 ? Util::FormatText(ClientDb::GetCaption("league_ranking_zero2"), {name})
                : Util::FormatText(ClientDb::GetCaption("weekly_league_ranking_comment"), {name, place}));
}

void WeeklyLeagueRankingUi::ShowReward(const std::vector<Asset>& rewards) {
  rewardComment_->SetVisible(!rewards.empty());
  reward_->SetVisible(!rewards.empty());
  // Only the first reward is shown. With an empty list there is no front to read, and both button
  // and description are hidden.
  if (!rewards.empty()) reward_->SetAssetData(rewards.front());
}

void WeeklyLeagueRankingUi::ConfirmBtnSelector() {
  // The hide command goes first, ahead of the request for the next message.
  PostUiCommand(UiCommandType::kHideLastWeekLeagueRanking);
  PostUiCommand(UiCommandType::kShowNextHomeMessage);
}
