/*
 * Builds a scrolling list of players from their user ids and leaves it to the page, through
 * setUp_, what a row offers. Show replaces the ids and the rows, while Refresh keeps the rows and
 * runs setUp_ on them again. AddToPage stores that function, so it comes before either of them.
 */
#include "game/screens/social/player_list_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/tile_grid.h"

PlayerListUi::PlayerListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/friend_list_btn.ccbi", {588, 136});
  SetSpacing({26, 3});
}

Ref<PlayerListUi> PlayerListUi::AddToPage(engine::Node* page, engine::ScrollView* view, SetUp setUp) {
  const Ref<PlayerListUi> list = GetListIn<PlayerListUi>(view);
  list->setUp_ = std::move(setUp);
  list->SetScrollBar(ScrollBarUi::AddToPage(page, view).get(), view);
  return list;
}

void PlayerListUi::Show(std::vector<std::string> userIds) {
  ClearList();
  userIds_ = std::move(userIds);
  UpdateList(this, static_cast<int>(userIds_.size()));
  ResetPosition();
}

void PlayerListUi::Refresh() {
  for (const auto& item : items_) {
    if (auto* row = dynamic_cast<FriendListButtonUi*>(item.get())) setUp_(row);
  }
}

void PlayerListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<FriendListButtonUi*>(AddRow(y));
  if (!row) return;
  row->SetFriendData(userIds_[index]);
  row->SetParentView(dynamic_cast<engine::ScrollView*>(GetParent()));
  // Runs last, so that the page's function finds the row with its player already set.
  setUp_(row);
}

std::string GetFriendCountText() {
  // The limit is what the rank grants plus the player's own increase: 25 and 5 with 12 friends
  // give "12/30".
  const int places = ClientDb::GetDBAttribute("player_rank", Me().GetRank(), "friend_count").ToInt() +
                     Me().GetCapIncreaseFriendCount();
  return Util::FormatText("%d/%d", {static_cast<int>(Me().GetFriendUserIdList().size()), places});
}
