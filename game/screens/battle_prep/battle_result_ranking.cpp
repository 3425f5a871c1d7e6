/*
 * Works out whether the battle lifted the player past a friend in this week's ranking, and fills
 * the parts of the result page that tell of it. SetRankingChange compares the weekly scores with
 * the player's previous best and writes the two places and the two rows. The boast list and the
 * leaderboard are not built here: posted commands ask for their rows. AddScrollBar ties a scroll
 * bar to a list that loads its rows by and by.
 */
#include "game/screens/battle_prep/battle_result_ranking.h"

#include <algorithm>

#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/social/friend_ranking.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

// So that the list makes more rows when it is scrolled.
Ref<ScrollBarUi> AddScrollBar(engine::ScrollView* view) {
  const Ref<ScrollBarUi> bar = ScrollBarUi::CreateScrollBar(view->GetParent(), view, 45);
  bar->SetZOrder(-1);
  // A container of another kind still gets its bar, but no loading on scroll.
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(view->GetContainer())) list->SetScrollBar(bar.get(), view);
  return bar;
}

}  // namespace

bool WasOvertaken(const std::string& userId, int previousBest) {
  // Both comparisons are strict, so a friend level with either score does not count. With 500
  // before and 800 now, a friend at 700 was overtaken, one at 500 or 800 was not.
  const int score = Util::GetWeeklyScore(userId);
  return previousBest < score && score < Util::GetWeeklyScore(LobbyContext::GetMyUserId());
}

void BattleResultRanking::Bind(LayoutBinder& layout) {
  layout.Bind("leader_board_scrollview", leaderBoard_);
  layout.Bind("boast_ranking_list_scrollview", boastList_);
  layout.Bind("friend_ranking_btn", friendRow_);
  layout.Bind("player_ranking_btn", myRow_);
  layout.Bind("change_ranking_label", change_);
  layout.Bind("summon_point_label", summonPoints_);
  for (const char* name : {"result_change_intro", "pride_intro", "leader_board_intro_1",
                           "leader_board_intro_2", "leader_board_intro_3"}) {
    layout.Sequence(name);
  }
}

void BattleResultRanking::OnNodesLoaded() {
  AddScrollBar(leaderBoard_.get())->ConvertToPlatformRatio();
  AddScrollBar(boastList_.get());  // in a popup, which is as high in every window
  HideLeaderBoard();
}

bool BattleResultRanking::SetRankingChange(int previousBest) {
  std::vector<MorvaneType::ZaftonFriendData> ranking;
  Util::GetAppFriendInfoSortedListByScore(ranking);
  const bool isChanged = std::any_of(ranking.begin(), ranking.end(), [&](const auto& each) {
    return WasOvertaken(each.f_userkey, previousBest);
  });
  // Nothing is written in this case, so the label and the rows keep what they had.
  if (!isChanged) return false;

  // Relies on the list holding the player himself and running from the highest score down.
  const auto me = std::find_if(ranking.begin(), ranking.end(), [](const auto& each) {
    return each.f_userkey == LobbyContext::GetMyUserId();
  });
  const int place = static_cast<int>(me - ranking.begin()) + 1;
  // The player's new score is above his previous best, so he is counted too, and the count is his
  // former place. With 900, 800 (his), 700 and 300 and a previous best of 500, three scores reach
  // 500: he went from place 3 to place 2.
  const auto formerPlace = std::count_if(ranking.begin(), ranking.end(), [&](const auto& each) {
    return Util::GetWeeklyScore(each.f_userkey) >= previousBest;
  });
  change_->SetCaption(Util::FormatText(ClientDb::GetCaption("change_ranking_in_battle_result"),
                                       {static_cast<int>(formerPlace), place}));
  myRow_->SetFriendData(*me, place);
  // An overtaken friend has a lower score than the player, so there is a row after his.
  friendRow_->SetFriendData(*(me + 1), place + 1);  // whoever was passed stands below
  return true;
}

void BattleResultRanking::FillBoastList(int previousBest) {
  PostUiCommand(UiCommandType::kFillBoastList, previousBest, kPlayNormalBattle1);
  UpdateSummonPoint();
}

void BattleResultRanking::FillLeaderBoard() {
  // OnNodesLoaded hid the view, so it has to be shown again here.
  leaderBoard_->SetVisible(true);
  PostUiCommand(UiCommandType::kFillBattleResultLeaderboard, true, 2);
}

void BattleResultRanking::UpdateSummonPoint() {
  summonPoints_->SetCaption(Util::Int2Str(Me().GetSummonPoint()));
}
