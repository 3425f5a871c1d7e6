#pragma once

#include <string>
#include <vector>

#include "game/data/data_records.h"
#include "game/screens/collection/spirit_combination_info_ui.h"
#include "game/ui/auto_loading_layer.h"

// All emblems with the spirits that earn them, one of them selected.
class SpiritCombinationInfoListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  SpiritCombinationInfoListUi();

 private:
  void OnFill(CombinationSortingType order);
  void AddButton(int index, float& y) override;
  void ClearAll();
  void OnSelected(const std::string& id);
  void OnEmblemsChanged();
  SpiritCombinationInfoUi* FindCombinationInfoUi(const std::string& id) const;  // while its row is alive

  std::vector<std::string> emblems_;  // the last one stands at the top
  std::string selectedId_;
};
