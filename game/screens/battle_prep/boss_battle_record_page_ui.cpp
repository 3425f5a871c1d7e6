/*
 * Shows one boss with his fighters and leads from there into the ready room. The open command
 * fills the boss's button, asks the server for the fighters and makes the page active. Entering
 * takes two steps that share chosenBossNo_: the button stores the number and asks for the friend
 * list, and the arrival of that list opens the ready room.
 */
#include "game/screens/battle_prep/boss_battle_record_page_ui.h"

#include <functional>
#include <utility>

#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void BossBattleRecordPageUi::Bind(LayoutBinder& layout) {
  layout.Bind("boss_state_btn_conn", boss_);
  layout.Bind("list_view_conn", listView_);
  layout.Bind("list_view_conn_edge", listEdge_);
  layout.Bind("rift_name_label", name_);
  layout.Handle("ExitBtnSelector", [] { UiManager::Get()->BackToBeforeUi(); });
  layout.Hear(UiCommandType::kOpenBossBattleRecord, this, &BossBattleRecordPageUi::OnOpen);
  layout.Hear(UiCommandType::kFriendListReceived, this, &BossBattleRecordPageUi::OnFriendsReceived);
}

void BossBattleRecordPageUi::OnNodesLoaded() {
  const Ref<ScrollBarUi> bar = ScrollBarUi::AddToPage(this, listView_.get());
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(listView_->GetContainer())) {
    list->SetScrollBar(bar.get(), listView_.get());
  }
  Schedule(&BossBattleRecordPageUi::UpdateWord, 1.0f);
  BaseUi::Hide();
}

// What stands there when nobody has fought him. He may leave while the player reads it.
void BossBattleRecordPageUi::UpdateWord(float) {
  listEdge_->SetEmptyCaption(boss_->CanBeFought() ? "no_boss_fighter" : "boss_left_unfought");
}

void BossBattleRecordPageUi::OnOpen(int bossNo, const std::string& finderId) {
  const BossBattleData data = Me().GetBossBattleData(bossNo);
  boss_->SetBattleData(bossNo, finderId, data);
  boss_->HideRecordBtn();
  // Sets the caption at once, since the timer would leave the old one standing for up to a second.
  UpdateWord(0);
  boss_->SetCallbackEnterBtnSelector(std::bind_front(&BossBattleRecordPageUi::EnterBtnSelector, this));
  name_->SetCaption(ClientDb::GetCaption(ClientDb::GetDBAttribute("boss", data.idx, "rift_capt").ToString()));
  ServerCommunicator::Get()->RequestBossBattlePlayList(bossNo);
  // The rows of the boss shown before have to go, as the new ones come only with the server's
  // answer.
  PostUiCommand(UiCommandType::kClearBossBattleRecord);
  UiManager::Get()->SetActiveUi(GetUiId());
}

void BossBattleRecordPageUi::Show() {
  BaseUi::Show();
  boss_->StartSchedule();
}

void BossBattleRecordPageUi::Hide() {
  BaseUi::Hide();
  // Forgets a pending choice, so that a friend list arriving after the page was closed opens no
  // ready room.
  chosenBossNo_ = 0;
  PostUiCommand(UiCommandType::kHideReadyRoom);
  boss_->StopSchedule();
}

// -- Into the ready room, once it is known which friends can come along

void BossBattleRecordPageUi::EnterBtnSelector(BossBattleListButtonUi*, int bossNo) {
  chosenBossNo_ = bossNo;
  ServerCommunicator::Get()->RequestUpdateFriendList();
}

void BossBattleRecordPageUi::OnFriendsReceived() {
  // Takes the number and resets it in one step. One press opens the ready room once, and a friend
  // list that comes without a press finds 0 and does nothing.
  const int bossNo = std::exchange(chosenBossNo_, 0);
  if (bossNo != 0) PostUiCommand(UiCommandType::kShowReadyRoom, BattleMode::kBoss, bossNo);
}
