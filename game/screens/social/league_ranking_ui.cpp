/*
 * Runs the weekly league page and keeps its chosen league while the page is unloaded.
 * ShowLeagueMenu is the centre: it stores the category, then refreshes title, place, score,
 * remaining time and list, which all read it. Show, the league buttons and the server's reply lead
 * there. The insane ranking is requested on demand, and the page switches to it when the reply is
 * announced. The proxy hands the category to a loaded page and takes it back before unloading.
 */
#include "game/screens/social/league_ranking_ui.h"

#include <algorithm>
#include <cstdint>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/social/league_title.h"
#include "game/screens/social/player_row.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

// The third of ten is among the best 30 percent.
int GetTopPercent(int place, int total) {
  // Rounds up, so place 3 of 7 gives 43. The product is 64 bits wide, as an int would overflow
  // from place 21,474,837 on. The total must be at least 1.
  const int64_t percent = (int64_t{place} * 100 + total - 1) / total;
  // A place beyond the total, such as 12 of 10, would give 120 and is cut to 100.
  return static_cast<int>(std::clamp<int64_t>(percent, 1, 100));
}

int GetInsaneWeeklyId() {
  // The week is taken from the first score entry; without scores it is 0.
  const auto& scores = Me().GetWeeklyInsaneInfo().scores;
  return scores.empty() ? 0 : scores.front().weeklyId;
}

int GetInsaneScore(NormalBattleType episode) {
  const WeeklyScoreInsaneData* data = Me().GetWeeklyInsaneData(episode);
  return data ? data->score : 0;
}

}  // namespace

// -- What the proxy keeps

void LeagueRankingUiProxy::Prepare() {
  Hear(UiCommandType::kSetLeagueRankingCategory, this, &LeagueRankingUiProxy::PassOn);
  Hear(UiCommandType::kInsaneLeagueRankingReplied, this, &LeagueRankingUiProxy::PassOn);
}

void LeagueRankingUiProxy::LoadUiComplete() {
  // The page gets its category before the base class completes the loading, so that it does not
  // start with the default one.
  if (auto* screen = dynamic_cast<LeagueRankingUi*>(GetBaseUi())) screen->SetCategory(category_);
  UiProxy::LoadUiComplete();
}

void LeagueRankingUiProxy::BeforeUnLoadUi() {
  // Last chance to read the category, as the page's own copy goes with the page.
  if (auto* screen = dynamic_cast<LeagueRankingUi*>(GetBaseUi())) category_ = screen->GetCategory();
}

// -- The page

void LeagueRankingUi::Bind(LayoutBinder& layout) {
  using Self = LeagueRankingUi;
  layout.Bind("btn_general_league_menu", generalButton_);
  layout.Bind("btn_insane_league_menu", insaneButton_);
  layout.Bind("league_name_image", title_);
  layout.Bind("remain_league_weekly_time_label", remainTime_);
  layout.Bind("my_ranking_desc_label", placeTitle_);
  layout.Bind("my_ranking_label", place_);
  layout.Bind("not_in_league_desc_label", notInLeague_);
  layout.Bind("my_ranking_percent_label", percent_);
  layout.Bind("label_ep_1_score_title", firstScoreTitle_);
  layout.Bind("label_ep_2_score_title", secondScoreTitle_);
  layout.Bind("label_total_score_title", scoreTitle_);
  layout.Bind("label_ep_1_score", firstScore_);
  layout.Bind("label_ep_2_score", secondScore_);
  layout.Bind("label_total_score", score_);
  layout.Bind("btn_show_reward", rewardButton_);
  layout.Bind("league_ranking_scrollview_conn", view_);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("GeneralLeagueBtnSelector", this, &Self::GeneralLeagueBtnSelector);
  layout.Handle("InsaneLeagueBtnSelector", this, &Self::InsaneLeagueBtnSelector);
  layout.Handle("ShowRewardBtnSelector", this, &Self::ShowRewardBtnSelector);
  layout.Hear(UiCommandType::kSetLeagueRankingCategory, this, &Self::SetCategory);
  layout.Hear(UiCommandType::kInsaneLeagueRankingReplied, this, &Self::OnInsaneRankingReplied);
}

void LeagueRankingUi::OnNodesLoaded() {
  view_->SetBounce(false);
  // The list must exist before anything calls ShowLeagueMenu, which uses it without a test.
  list_ = GetListIn<LeagueRankingListUi>(view_.get());
  list_->SetScrollBar(ScrollBarUi::AddToPage(this, view_.get()).get(), view_.get());
  notInLeague_->SetCaption(ClientDb::GetCaption("not_in_league"));
  placeTitle_->SetCaption(ClientDb::GetCaption("my_rank_title"));
  firstScoreTitle_->SetCaption(ClientDb::GetCaption("episode_1_sub_title"));
  secondScoreTitle_->SetCaption(ClientDb::GetCaption("episode_2_sub_title"));
  scoreTitle_->SetCaption(ClientDb::GetCaption("league_rank_score"));
  // One league is open to the players, and it counts both episodes together.
  generalButton_->SetVisible(false);
  insaneButton_->SetVisible(false);
  for (const auto& label : {firstScoreTitle_, secondScoreTitle_, firstScore_, secondScore_}) {
    label->SetVisible(false);
  }
  // Renews the remaining time every second; the other labels change only through ShowLeagueMenu.
  Schedule(&LeagueRankingUi::UpdateRemainWeeklyTime, 1.0f);
  Hide();
}

void LeagueRankingUi::Show() {
  BaseUi::Show();
  ShowLeagueMenu(category_);
  rewardButton_->SetVisible(IsEnterLeague());
  remainTime_->SetVisible(IsEnterLeague());
}

bool LeagueRankingUi::IsEnterLeague() {
  // Type 0 means that the player is in no league this week.
  return Me().GetWeeklyLeagueType() != 0;
}

void LeagueRankingUi::ShowLeagueMenu(LeagueSubcategory category) {
  // Must come first, because the calls below read category_ and not the parameter.
  category_ = category;
  SetMyLeagueName();
  SetMyLeagueRankingData();
  SetMyLeagueScoreData();
  // Called directly so that the new league's time does not wait for the next tick; the argument is
  // ignored.
  UpdateRemainWeeklyTime(0);
  list_->ShowRanking(category);
}

void LeagueRankingUi::SetMyLeagueName() {
  const bool isInsane = category_ == LeagueSubcategory::kInsane;
  // The insane title is shown even to a player without a league, the general one only to a member.
  title_->SetVisible(isInsane || IsEnterLeague());
  if (title_->IsVisible()) ShowLeagueTitle(title_, isInsane ? kInsaneLeague : Me().GetWeeklyLeagueType());
}

void LeagueRankingUi::SetMyLeagueRankingData() {
  int lastPlace = 0, lastTotal = 0, place = 0, total = 0;
  // Gives last week's place and total as well, but only this week's are used.
  LobbyContext::GetLeagueInfo(lastPlace, lastTotal, place, total);
  if (category_ == LeagueSubcategory::kInsane) {
    // The insane league has its own place and total, which replace the general ones.
    place = Me().GetWeeklyInsaneInfo().rank;
    total = Me().GetWeeklyInsaneInfo().total;
  }
  notInLeague_->SetVisible(!IsEnterLeague());
  placeTitle_->SetVisible(IsEnterLeague());
  place_->SetVisible(IsEnterLeague());
  // A place below 1 means that there is none yet, and a fixed text stands in for the number.
  place_->SetCaption(place < 1 ? ClientDb::GetCaption("league_ranking_zero")
                               : Util::FormatText(ClientDb::GetCaption("league_ranking"), {place}));
  // Both values must be at least 1, which also keeps GetTopPercent from dividing by zero.
  percent_->SetVisible(place >= 1 && total >= 1);
  if (!percent_->IsVisible()) return;
  percent_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("ranking_percent_desc"), {GetTopPercent(place, total)}));
}

void LeagueRankingUi::SetMyLeagueScoreData() {
  int first = 0, second = 0;
  if (IsEnterLeague() && category_ == LeagueSubcategory::kInsane) {
    first = GetInsaneScore(NormalBattleType::kEpisode1);
    second = GetInsaneScore(NormalBattleType::kEpisode2);
  } else if (IsEnterLeague()) {
    // The general score is a single number, so second stays 0 and the sum equals it. Outside a
    // league both remain 0.
    first = Me().GetCurrentWeekScore(1);
  }
  firstScore_->SetCaption(Util::Int2IncludeCommasString(first));
  secondScore_->SetCaption(Util::Int2IncludeCommasString(second));
  score_->SetCaption(Util::Int2IncludeCommasString(first + second));
}

void LeagueRankingUi::UpdateRemainWeeklyTime(float) {
  const bool isInsane = category_ == LeagueSubcategory::kInsane;
  remainTime_->SetCaption(GetRemainWeeklyTimeText(isInsane ? GetInsaneWeeklyId() : Me().GetWeeklyId()));
}

void LeagueRankingUi::OnInsaneRankingReplied() {
  // A reply that arrives while the page is hidden does not change the category.
  if (IsVisible()) ShowLeagueMenu(LeagueSubcategory::kInsane);
}

// -- Buttons

void LeagueRankingUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void LeagueRankingUi::GeneralLeagueBtnSelector() {
  if (category_ != LeagueSubcategory::kGeneral) ShowLeagueMenu(LeagueSubcategory::kGeneral);
}

void LeagueRankingUi::InsaneLeagueBtnSelector() {
  if (category_ == LeagueSubcategory::kInsane) return;
  // The flag tells only that the list was requested, so the list must also have entries before it
  // is shown.
  if (LobbyContext::GetRequestedWeeklyInsaneRankingList() &&
      !Me().GetWeeklyLeagueInsaneTopRankData().empty()) {
    ShowLeagueMenu(LeagueSubcategory::kInsane);
  } else {
    // The page stays on the present league until OnInsaneRankingReplied switches it.
    ServerCommunicator::Get()->RequestLeagueInsaneRankList(GetInsaneWeeklyId(),
                                                           Me().GetWeeklyInsaneInfo().lastUpdate);
    LobbyContext::SetRequestedWeeklyInsaneRankingList(true);
  }
}

void LeagueRankingUi::ShowRewardBtnSelector() {
  const bool isInsane = category_ == LeagueSubcategory::kInsane;
  const WeeklyLeagueType league = isInsane ? kInsaneLeague : Me().GetWeeklyLeagueType();
  // Without a league there is no reward to show, and the press does nothing.
  if (league != 0) PostUiCommand(UiCommandType::kShowLeagueReward, league);
}
