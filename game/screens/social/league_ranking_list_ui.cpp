/*
 * Shows the top players of one league. ShowRanking copies the chosen league's list in reverse into
 * users_, and AddButton turns an index back into a place.
 */
#include "game/screens/social/league_ranking_list_ui.h"

#include "game/data/user_data.h"
#include "game/screens/social/weekly_league_ranking_button_ui.h"

LeagueRankingListUi::LeagueRankingListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/Common/weekly_league_ranking_btn_big.ccbi", {586, 130});
  SetSpacing({30, 3});
}

void LeagueRankingListUi::ShowRanking(LeagueSubcategory category) {
  ClearList();
  category_ = category;
  const auto& top = category == LeagueSubcategory::kInsane ? Me().GetWeeklyLeagueInsaneTopRankData()
                                                           : Me().GetWeeklyLeagueRankingUserList();
  users_.assign(top.rbegin(), top.rend());
  UpdateList(this, static_cast<int>(users_.size()));
  ResetPosition();
}

void LeagueRankingListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<WeeklyLeagueRankingButtonUi*>(AddRow(y));
  if (!row) return;
  // Undoes the reversal: of 50 users, index 49 is place 1 and index 0 is place 50.
  row->SetRankUserData(static_cast<int>(users_.size()) - index, users_[index], category_);
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}
