#pragma once

#include <vector>

#include "game/data/data_records.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_id.h"

// Everybody who fought one boss; whoever did the most to him stands at the top.
class BossBattleRecordPageListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  BossBattleRecordPageListUi();

 private:
  void OnRecordsReceived(const DataStream& players);
  void OnScreenShown(UiId id);
  void ShowRecords();
  void GiveMedals();
  void AddButton(int index, float& y) override;
  void SetRowsTouchEnabled(bool enabled);

  std::vector<NewBossBattleUserRecord> records_;  // the last one stands at the top
};
