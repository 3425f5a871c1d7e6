/*
 * Fills a scroll list with the platform friends in the order of their scores when
 * kFillBattleResultLeaderboard arrives. UpdateList() fetches the friends, and AddButton() turns a
 * row index into a place. A friendship request from a row is passed on as a command that asks the
 * player first.
 */
#include "game/screens/battle_prep/battle_result_leader_board_list_ui.h"

#include "game/screens/social/friend_ranking.h"
#include "game/screens/social/kakao_ranking_button_ui.h"
#include "game/ui/ui_command_type.h"

BattleResultLeaderBoardListUi::BattleResultLeaderBoardListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/kakao_ranking_btn.ccbi", {586, 130});
  Hear(UiCommandType::kFillBattleResultLeaderboard, this, &BattleResultLeaderBoardListUi::UpdateList);
}

void BattleResultLeaderBoardListUi::UpdateList() {
  ClearList();
  friends_.clear();
  Util::GetAppFriendInfoSortedListByScore(friends_);
  AutoLoadingLayer::UpdateList(this, static_cast<int>(friends_.size()));
  ResetPosition();
}

void BattleResultLeaderBoardListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<KakaoRankingButtonUi*>(AddRow(y));
  if (!row) return;
  // friends_ has the best first, while the rows run the other way. With 5 friends, index 0 is
  // place 5 and reads friends_[4]; index 4 is place 1 and reads friends_[0].
  const int place = static_cast<int>(friends_.size()) - index;  // the last row stands at the top
  row->SetMode(KakaoRankingButtonUi::kLeaderBoard);
  row->SetFriendData(friends_[place - 1], place);
  row->SetRequestFriendshipCallbackFunc(&BattleResultLeaderBoardListUi::RequestFriend);
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}

void BattleResultLeaderBoardListUi::RequestFriend(const std::string& userId) {
  PostUiCommand(UiCommandType::kAskSendFriendshipRequest, userId, UiCommandType::kCloseOnly, false);
}
