/*
 * Lists the player's rune missions when the fill command arrives, one row to a mission.
 */
#include "game/screens/start/rune_collection_list_ui.h"

#include "game/data/user_data.h"
#include "game/screens/start/rune_info_slot_ui.h"
#include "game/ui/ui_command_type.h"

RuneCollectionListUi::RuneCollectionListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/Common/rune_collection_btn.ccbi", {566, 144});
  SetSpacing({29, 3});
  Hear(UiCommandType::kFillRuneCollectionList, this, &RuneCollectionListUi::ShowRuneCollectionList);
}

void RuneCollectionListUi::ShowRuneCollectionList() {
  ClearList();
  // missions_ has to be refilled before UpdateList, because AddButton looks up a row's mission by
  // index in this copy.
  missions_.clear();
  for (const auto& [no, mission] : Me().GetRuneMissionInfo()) missions_.push_back(mission);
  UpdateList(this, static_cast<int>(missions_.size()));
  ResetPosition();
}

void RuneCollectionListUi::AddButton(int index, float& y) {
  if (auto* row = dynamic_cast<RuneInfoSlotUi*>(AddRow(y))) row->SetRuneSlotInfo(missions_[index]);
}
