/*
 * Builds the rows for the chosen quest types, keeps one quest selected and tells the rest of the
 * UI which one. UpdateQuestList selects the last quest by itself, by the same path as a pressed
 * row. Only a shown list fills itself, and a hidden one can be cleared by command.
 */
#include "game/screens/start/quest_page_list_ui.h"

#include "game/screens/start/open_quests.h"
#include "game/ui/ui_command_type.h"

QuestPageListUi::QuestPageListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/quest_btn.ccbi", {556, 84});
  SetSpacing({42, 5});
  Hear(UiCommandType::kFillQuestList, this, &QuestPageListUi::UpdateQuestList);
  Hear(UiCommandType::kClearHiddenQuestLists, this, &QuestPageListUi::ClearIfHidden);
  Hear(UiCommandType::kConfirmNewQuestReplied, this, &QuestPageListUi::OnConfirmed);
}

void QuestPageListUi::UpdateQuestList(int types) {
  if (!IsShown()) return;
  ClearList();
  quests_ = GetOpenQuests(types);
  UpdateList(this, static_cast<int>(quests_.size()));
  ResetPosition();
  if (quests_.empty()) {
    PostUiCommand(UiCommandType::kQuestSelected, false);
  } else {
    // The last entry is the top row. The rows are built before this, so the selection can be
    // marked on them.
    QuestBtnSelector(quests_.back());
  }
}

void QuestPageListUi::ClearIfHidden() {
  if (!IsShown()) ClearList();
}

void QuestPageListUi::OnConfirmed(bool succeeded) {
  if (!succeeded || !IsShown()) return;
  for (const auto& row : items_) dynamic_cast<QuestButtonUi&>(*row).ResetQuestMark();
}

void QuestPageListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<QuestButtonUi*>(AddRow(y));
  if (!row) return;
  row->SetQuestData(quests_[index]);
  // Rows take their mark from selectedNo_ when they are made, too.
  row->SetSelected(quests_[index].no == selectedNo_);
  row->SetCallbackBtnSelector([this](const QuestData& quest) { QuestBtnSelector(quest); });
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}

void QuestPageListUi::QuestBtnSelector(const QuestData& quest) {
  // A row holds a copy that may be out of date. A quest that is gone leaves the selection as it
  // was, and an open one is posted with its current data.
  const QuestData* open = FindOpenQuest(quest.no);
  if (!open) return;
  selectedNo_ = open->no;
  for (const auto& item : items_) {
    auto& row = dynamic_cast<QuestButtonUi&>(*item);
    row.SetSelected(row.GetQuestData().no == selectedNo_);
  }
  PostUiCommand(UiCommandType::kQuestSelected, true, *open);
}
