#pragma once

#include <vector>

#include "game/data/data_records.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

// The player's rune collection missions, the newest at the top.
class RuneCollectionListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  RuneCollectionListUi();

 private:
  void ShowRuneCollectionList();
  void AddButton(int index, float& y) override;

  std::vector<RuneMissionData> missions_;
};
