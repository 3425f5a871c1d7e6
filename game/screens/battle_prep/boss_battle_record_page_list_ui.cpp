/*
 * Fills the list of those who fought one boss. A message from the server brings the boss's number
 * and the players' ids; their records are fetched, sorted, given medals and then turned into rows.
 * AddButton reads records_ by index, so the vector has to be sorted and graded before ShowRecords
 * runs. Touch on the rows goes off when the ready room becomes the active screen and comes back
 * when it is hidden.
 */
#include "game/screens/battle_prep/boss_battle_record_page_list_ui.h"

#include <algorithm>
#include <string>

#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/boss_battle_user_record_button_ui.h"
#include "game/ui/ui_command_type.h"

namespace {

// 1 is gold. Among few fighters the first three have a medal each, among many the best part of them.
int GetMedal(int place, int count) {
  const SharedConfig& config = SharedConfig::Get();
  if (count <= config.min_count_for_boss_reward_grade_sectioning) return std::min(place, 3);
  // The division rounds down and both limits are exclusive: place 3 of 40 gives 7, which is gold
  // only if the gold limit is 8 or more.
  const int percent = place * 100 / count;
  if (percent < config.boss_reward_grade_gold_section) return 1;
  return percent < config.boss_reward_grade_silver_section ? 2 : 3;
}

}  // namespace

BossBattleRecordPageListUi::BossBattleRecordPageListUi() {
  using Self = BossBattleRecordPageListUi;
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/boss_battle_record_list_btn.ccbi", {524, 128});
  SetSpacing({30, 3});
  Hear(UiCommandType::kBossBattleRecordReceived, this, &Self::OnRecordsReceived);
  Hear(UiCommandType::kClearBossBattleRecord, [this](const UiCommand&) {
    records_.clear();
    ShowRecords();
  });
  Hear(UiCommandType::kActiveScreenChanged, this, &Self::OnScreenShown);
  Hear(UiCommandType::kReadyRoomHidden, [this](const UiCommand&) { SetRowsTouchEnabled(true); });
}

void BossBattleRecordPageListUi::OnRecordsReceived(const DataStream& players) {
  const int bossNo = players.Take<int>();
  std::vector<std::string> ids;
  // The stream is read in the order it was written: boss number, count, then that many ids.
  for (int count = players.Take<int>(); count > 0; --count) ids.push_back(players.Take<std::string>());
  records_.clear();
  Me().GetBossBattlePlayListIncludeFriend(bossNo, ids, records_);
  std::stable_sort(records_.begin(), records_.end());
  GiveMedals();
  ShowRecords();
}

// Those whom the server has rewarded already keep theirs.
void BossBattleRecordPageListUi::GiveMedals() {
  const int count = static_cast<int>(records_.size());
  for (int i = 0; i < count; ++i) {
    // The last record has place 1: of 5 records, index 4 gets 5 - 4 = 1 and index 0 gets 5.
    if (records_[i].rewardGrade == 0) records_[i].rewardGrade = GetMedal(count - i, count);
  }
}

void BossBattleRecordPageListUi::ShowRecords() {
  ClearList();
  UpdateList(this, static_cast<int>(records_.size()));
  ResetPosition();
}

void BossBattleRecordPageListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<BossBattleUserRecordButtonUi*>(AddRow(y));
  if (!row) return;
  row->SetRecordData(records_[index]);
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}

void BossBattleRecordPageListUi::OnScreenShown(UiId id) {
  if (id == UiId::kGameReadyRoomUi) SetRowsTouchEnabled(false);
}

void BossBattleRecordPageListUi::SetRowsTouchEnabled(bool enabled) {
  // A cast to a reference throws if a row is of another type, so the list may hold this kind of
  // row only.
  for (const auto& row : items_) dynamic_cast<BossBattleUserRecordButtonUi&>(*row).SetTouchEnabled(enabled);
}
