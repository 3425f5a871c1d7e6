#pragma once

#include <vector>

#include "game/screens/collection/synthesis_formula_data_slot_ui.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

// All special formulas of spirits, or of magic stones; those that the player has found are open.
class SynthesisFormulaListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  SynthesisFormulaListUi();

 private:
  void UpdateDataList(SynthesisType type);
  void AddButton(int index, float& y) override;

  SynthesisType type_ = SynthesisType::kNone;
  std::vector<int> formulas_;  // the last one stands at the top
};
