/*
 * Keeps the emblem ids in the chosen order and builds the row for an id when AddButton is called
 * with its index. A fill command replaces the ids and then announces one of them as selected; the
 * list hears that announcement too and marks the row in OnSelected. The selection is held as an id
 * and not as a row, because an emblem may have no row at the moment.
 */
#include "game/screens/collection/spirit_combination_info_list_ui.h"

#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

SpiritCombinationInfoListUi::SpiritCombinationInfoListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_67/spirit_combination_btn.ccbi", {556, 122});
  SetSpacing({43, 3});
  using Self = SpiritCombinationInfoListUi;
  Hear(UiCommandType::kFillEmblemList, this, &Self::OnFill);
  Hear(UiCommandType::kClearEmblemList, this, &Self::ClearAll);
  Hear(UiCommandType::kEmblemSelected, this, &Self::OnSelected);
  Hear(UiCommandType::kCrystalUsed, this, &Self::OnEmblemsChanged);
  Hear(UiCommandType::kEmblemAchieved, this, &Self::OnEmblemsChanged);
}

void SpiritCombinationInfoListUi::OnFill(CombinationSortingType order) {
  ClearAll();
  for (const CardCombinationData* emblem : Me().GetCardCombinationDataList(order)) {
    emblems_.push_back(emblem->id);
  }
  UpdateList(this, static_cast<int>(emblems_.size()));
  ResetPosition();
  // With ids a, b and c the command carries c. An empty list posts nothing, as back() needs at
  // least one element.
  if (!emblems_.empty()) PostUiCommand(UiCommandType::kEmblemSelected, emblems_.back());
}

void SpiritCombinationInfoListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<SpiritCombinationInfoUi*>(AddRow(y));
  if (!row) return;
  row->SetCombinationId(emblems_[index]);
  // A row may be built after its emblem was selected, so it takes its mark from selectedId_ here.
  row->SetSelected(emblems_[index] == selectedId_);
  row->SetScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}

void SpiritCombinationInfoListUi::ClearAll() {
  ClearList();
  emblems_.clear();
  selectedId_.clear();
}

void SpiritCombinationInfoListUi::OnSelected(const std::string& id) {
  // The old row has to be found before selectedId_ is overwritten. Either search may give null,
  // and the id alone then carries the selection on to AddButton.
  if (SpiritCombinationInfoUi* row = FindCombinationInfoUi(selectedId_)) row->SetSelected(false);
  selectedId_ = id;
  if (SpiritCombinationInfoUi* row = FindCombinationInfoUi(id)) row->SetSelected(true);
}

void SpiritCombinationInfoListUi::OnEmblemsChanged() {
  for (const auto& row : items_) dynamic_cast<SpiritCombinationInfoUi&>(*row).UpdateCombinationId();
}

SpiritCombinationInfoUi* SpiritCombinationInfoListUi::FindCombinationInfoUi(const std::string& id) const {
  for (const auto& item : items_) {
    auto* row = dynamic_cast<SpiritCombinationInfoUi*>(item.get());
    if (row && row->GetCombinationId() == id) return row;
  }
  return nullptr;
}
