/*
 * Leads from the emblem page to the choice of emblems, to their list, or back. The mark for new
 * emblems is read from the user data at each Show and again when the server's confirmation
 * arrives, so it needs no state of its own.
 */
#include "game/screens/collection/emblem_page_ui.h"

#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void EmblemPageUi::Bind(LayoutBinder& layout) {
  selectLock_.Bind(layout, "lock_emblem_select_node", "lock_emblem_select_limit_label");
  listLock_.Bind(layout, "lock_emblem_list_node", "lock_emblem_list_limit_label");
  layout.Bind("has_new_emblem_select_mark_node", selectMark_);
  layout.Bind("has_new_emblem_list_mark_node", listMark_);
  layout.Handle("EmblemSelectBtnSelector", this, &EmblemPageUi::EmblemSelectBtnSelector);
  layout.Handle("EmblemListBtnSelector", this, &EmblemPageUi::EmblemListBtnSelector);
  layout.Handle("ExitBtnSelector", this, &EmblemPageUi::ExitBtnSelector);
  layout.Hear(UiCommandType::kConfirmNewEmblemReplied, this, &EmblemPageUi::OnNewEmblemConfirmed);
}

void EmblemPageUi::OnNodesLoaded() {
  selectLock_.Hide();
  listLock_.Hide();
  // Nothing in this class shows the list's mark again; only selectMark_ follows the user data.
  listMark_->SetVisible(false);
  Hide();
}

void EmblemPageUi::Show() {
  BaseUi::Show();
  SetEmblemNewMark();
}

void EmblemPageUi::SetEmblemNewMark() {
  selectMark_->SetVisible(Me().HasNewCombination());
}

void EmblemPageUi::OnNewEmblemConfirmed(bool success) {
  // A reply that comes while the page is hidden can be ignored, because Show reads the mark
  // afresh.
  if (success && IsVisible()) SetEmblemNewMark();
}

void EmblemPageUi::EmblemSelectBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kSpiritCombinationSelectionUi);
}

void EmblemPageUi::EmblemListBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kSpiritCombinationListUi);
}

void EmblemPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
