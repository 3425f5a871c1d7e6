/*
 * Opens one of four magic stone pages or goes back to the page before. Binding ties each entry's
 * lock and mark to one index, and loading then hides them all.
 */
#include "game/screens/collection/magic_stone_page_ui.h"

#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void MagicStonePageUi::Bind(LayoutBinder& layout) {
  constexpr const char* kEntries[] = {"equip", "list", "illustrated", "synthesis"};
  for (size_t i = 0; i < std::size(kEntries); ++i) {
    // For "equip" this gives "lock_magic_stone_equip_node" and
    // "has_new_magic_stone_equip_mark_node". The layout's names must keep this pattern, and
    // kEntries can't have more entries than the two arrays have places.
    const std::string entry = std::string("magic_stone_") + kEntries[i];
    layout.Bind("lock_" + entry + "_node", locks_[i]);
    layout.Bind("has_new_" + entry + "_mark_node", newMarks_[i]);
  }
  using Self = MagicStonePageUi;
  layout.Handle("MagicStoneEquipBtnSelector", this, &Self::MagicStoneEquipBtnSelector);
  layout.Handle("MagicStoneListBtnSelector", this, &Self::MagicStoneListBtnSelector);
  layout.Handle("MagicStoneIllustratedBtnSelector", this, &Self::MagicStoneIllustratedBtnSelector);
  layout.Handle("MagicStoneSynthesisBtnSelector", this, &Self::MagicStoneSynthesisBtnSelector);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
}

// Whoever comes here may go everywhere.
void MagicStonePageUi::OnNodesLoaded() {
  for (const auto& lock : locks_) lock->SetVisible(false);
  for (const auto& mark : newMarks_) mark->SetVisible(false);
  Hide();
}

void MagicStonePageUi::MagicStoneEquipBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kMagicStoneEquipUi);
}

void MagicStonePageUi::MagicStoneListBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kMagicStoneInventoryUi);
  // The inventory has two tabs, so this entry sends a command after the change of page. The other
  // three only change the page.
  PostUiCommand(UiCommandType::kShowMagicStoneInventoryTab);
}

void MagicStonePageUi::MagicStoneIllustratedBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kIllustratedMagicStoneBookUi);
}

void MagicStonePageUi::MagicStoneSynthesisBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kMagicStoneSynthesisReadyUi);
}

void MagicStonePageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
