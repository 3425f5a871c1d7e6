/*
 * Fills the list of bosses and leads from a row to the ready room. The server's list arrives as a
 * command: the stream brings the finders, the player's data the bosses, and AddButton joins the
 * two by boss number. Showing and hiding the page starts and stops the timers of the rows. A press
 * on enter first asks for the friends again, and their arrival opens the ready room and locks the
 * list until that room is hidden.
 */
#include "game/screens/battle_prep/boss_battle_page_list_ui.h"

#include <algorithm>
#include <utility>

#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/battle_prep/boss_battle_list_button_ui.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr size_t kMostBosses = 10;

}  // namespace

BossBattlePageListUi::BossBattlePageListUi() {
  using Self = BossBattlePageListUi;
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/boss_battle_btn.ccbi", {528, 130});
  SetSpacing({30, 3});
  Hear(UiCommandType::kBossBattleListReceived, this, &Self::OnBossesReceived);
  Hear(UiCommandType::kStartBossBattleListTimers, this, &Self::OnShown);
  Hear(UiCommandType::kStopBossBattleListTimers, this, &Self::OnHidden);
  Hear(UiCommandType::kFriendListReceived, this, &Self::OnFriendsReceived);
  Hear(UiCommandType::kReadyRoomHidden, [this](const UiCommand&) { SetListTouchEnabled(true); });
}

void BossBattlePageListUi::OnBossesReceived(const DataStream& finders) {
  finderIds_.clear();
  for (int count = finders.Take<int>(); count > 0; --count) {
    // Taken in a statement of its own, because an assignment may evaluate its right side first and
    // would then read the pair in the wrong order.
    const int bossNo = finders.Take<int>();
    finderIds_[bossNo] = finders.Take<std::string>();
  }
  ClearList();
  bosses_.clear();
  Me().GetBossBattleListIncludeFriend(bosses_);
  BossBattleData::Sort(bosses_);
  // Cut after sorting and before reversing, so that the front of the sorted order survives: of 12
  // bosses the first 10 stay, and the very first ends at index 9, the top.
  bosses_.resize(std::min(bosses_.size(), kMostBosses));
  std::reverse(bosses_.begin(), bosses_.end());
  UpdateList(this, static_cast<int>(bosses_.size()));
  ResetPosition();
}

void BossBattlePageListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<BossBattleListButtonUi*>(AddRow(y));
  if (!row) return;
  const BossBattleData& boss = bosses_[index];
  const auto finder = finderIds_.find(boss.no);
  // A boss whose finder the stream did not name gets an empty id.
  row->SetBattleData(boss.no, finder != finderIds_.end() ? finder->second : "", boss);
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
  row->SetCallbackRecordBtnSelector([](BossBattleListButtonUi*, int bossNo, const std::string& finderId) {
    PostUiCommand(UiCommandType::kOpenBossBattleRecord, bossNo, finderId);
  });
  row->SetCallbackEnterBtnSelector([this](BossBattleListButtonUi*, int bossNo) { Enter(bossNo); });
}

void BossBattlePageListUi::OnShown() {
  // The cast to a reference throws on a row of another type, so items_ may hold only boss rows.
  for (const auto& row : items_) dynamic_cast<BossBattleListButtonUi&>(*row).StartSchedule();
}

void BossBattlePageListUi::OnHidden() {
  // Friends that arrive after the page was hidden must not open the ready room.
  chosenBossNo_ = 0;
  for (const auto& row : items_) dynamic_cast<BossBattleListButtonUi&>(*row).StopSchedule();
}

// -- Into the ready room, once it is known which friends can come along

void BossBattlePageListUi::Enter(int bossNo) {
  chosenBossNo_ = bossNo;
  ServerCommunicator::Get()->RequestUpdateFriendList();
}

void BossBattlePageListUi::OnFriendsReceived() {
  // Taking the number resets it, so a friend list that nobody here asked for, or a second one,
  // does nothing.
  const int bossNo = std::exchange(chosenBossNo_, 0);
  if (bossNo == 0) return;
  PostUiCommand(UiCommandType::kShowReadyRoom, BattleMode::kBoss, bossNo);
  SetListTouchEnabled(false);
}

void BossBattlePageListUi::SetListTouchEnabled(bool enabled) {
  for (const auto& row : items_) dynamic_cast<BossBattleListButtonUi&>(*row).SetTouchEnabled(enabled);
  if (engine::Node* view = GetParent()) view->SetTouchEnabled(enabled);
}
