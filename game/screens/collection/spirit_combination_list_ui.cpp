/*
 * Runs the page that lists the emblems and describes the selected one. Page and list talk through
 * UI commands: Show and a change of order post a fill command, and the selected-emblem command
 * brings back the id whose title and description are shown here. Once the hide animation is over,
 * a clear command empties the list.
 */
#include "game/screens/collection/spirit_combination_list_ui.h"

#include "game/data/client_db.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

void SpiritCombinationListUi::Bind(LayoutBinder& layout) {
  layout.Bind("level_order_btn", levelOrder_);
  layout.Bind("enable_order_btn", enableOrder_);
  layout.Bind("combination_title_label", title_);
  layout.Bind("combination_desc_label", description_);
  layout.Bind("spirit_combination_info_list", listView_);
  layout.Bind("spirit_combination_icon", icon_);
  layout.Handle("ExitBtnSelector", this, &SpiritCombinationListUi::ExitBtnSelector);
  layout.Handle("LevelOrderBtnSelector", this, &SpiritCombinationListUi::LevelOrderBtnSelector);
  layout.Handle("EnableOrderBtnSelector", this, &SpiritCombinationListUi::EnableOrderBtnSelector);
  layout.Hear(UiCommandType::kEmblemSelected, this, &SpiritCombinationListUi::SetSelectedCombinationId);
}

void SpiritCombinationListUi::OnNodesLoaded() {
  const Ref<ScrollBarUi> bar = ScrollBarUi::AddToPage(this, listView_.get());
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(listView_->GetContainer())) {
    list->SetScrollBar(bar.get(), listView_.get());
  }
  icon_->SetTouchEnabled(false);
  SetUsable(levelOrder_, false);
  SetUsable(enableOrder_, false);
}

void SpiritCombinationListUi::Show() {
  // The rows were dropped when the page was last hidden, so each opening asks for them again, in
  // the order chosen last.
  PostUiCommand(UiCommandType::kFillEmblemList, order_);
  BaseUi::Show();
}

void SpiritCombinationListUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  PostUiCommand(UiCommandType::kClearEmblemList);
}

void SpiritCombinationListUi::SetSortingMode(CombinationSortingType order) {
  // Asking for the current order again does nothing, since a refill would lose the selection and
  // the scroll position.
  if (order == order_) return;
  order_ = order;
  PostUiCommand(UiCommandType::kFillEmblemList, order);
}

void SpiritCombinationListUi::SetSelectedCombinationId(const std::string& id) {
  const auto getCaption = [&id](const char* field) {
    // This takes two lookups: the table field holds only a caption id, and GetCaption turns that
    // id into the text.
    return ClientDb::GetCaption(ClientDb::GetDBAttribute("card_combination", id, field).ToString());
  };
  icon_->SetCombinationId(id, false);
  icon_->SetLockMarkVisible(false, false);
  title_->SetCaption(getCaption("title_capt_id"));
  description_->SetCaption(getCaption("desc_capt_id"));
}

void SpiritCombinationListUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
