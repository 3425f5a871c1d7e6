/*
 * Lists the special formulas of one kind, a row for each. UpdateDataList must store the type and
 * the numbers before it calls UpdateList, since AddButton reads both to fill a row.
 */
#include "game/screens/collection/synthesis_formula_list_ui.h"

#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

SynthesisFormulaListUi::SynthesisFormulaListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/Common/synthesis_formula_data_slot.ccbi", {556, 156});
  SetSpacing({0, 5});
  Hear(UiCommandType::kFillSpecialSynthesisFormulaList, this, &SynthesisFormulaListUi::UpdateDataList);
}

void SynthesisFormulaListUi::UpdateDataList(SynthesisType type) {
  // A list whose parent is missing or hidden ignores the command and keeps its rows.
  if (!GetParent() || !GetParent()->IsVisible()) return;
  type_ = type;
  const std::vector<int> formulas = ListSpecialFormulas(type);
  // Reversed: 1, 2, 3 become 3, 2, 1, and the first formula ends up at the top.
  formulas_.assign(formulas.rbegin(), formulas.rend());
  ClearList();
  UpdateList(this, static_cast<int>(formulas_.size()));
  ResetPosition();
}

void SynthesisFormulaListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<SynthesisFormulaDataSlotUi*>(AddRow(y));
  if (!row) return;
  const int formula = formulas_[index];
  row->SetSynthesisFormulaData(type_, formula, Me().GetSynthesisFormulaDataList(type_).contains(formula));
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}
