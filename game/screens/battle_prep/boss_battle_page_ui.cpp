/*
 * Frames the boss list as a page that opens itself when the list arrives from the server; showing
 * and hiding it switches the rows' timers, and hiding it closes the ready room too.
 */
#include "game/screens/battle_prep/boss_battle_page_ui.h"

#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void BossBattlePageUi::Bind(LayoutBinder& layout) {
  layout.Bind("list_view_conn", listView_);
  layout.Handle("ExitBtnSelector", [] { UiManager::Get()->BackToBeforeUi(); });
  layout.Hear(UiCommandType::kBossBattleListReceived,
              [](const UiCommand&) { UiManager::Get()->SetActiveUi(UiId::kBossBattlePageUi); });
}

void BossBattlePageUi::OnNodesLoaded() {
  const Ref<ScrollBarUi> bar = ScrollBarUi::AddToPage(this, listView_.get());
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(listView_->GetContainer())) {
    list->SetScrollBar(bar.get(), listView_.get());
  }
  // The base version, because this class's own Hide would also post its two commands.
  BaseUi::Hide();
}

void BossBattlePageUi::Show() {
  BaseUi::Show();
  PostUiCommand(UiCommandType::kStartBossBattleListTimers);
}

void BossBattlePageUi::Hide() {
  BaseUi::Hide();
  PostUiCommand(UiCommandType::kStopBossBattleListTimers);
  PostUiCommand(UiCommandType::kHideReadyRoom);
}
