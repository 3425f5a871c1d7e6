/*
 * Opens and closes the book of magic stones, while the list inside the scroll view makes the
 * icons. The two are joined by a command: Show posts true to fill the list, and the end of the
 * hide animation posts false to empty it. A tapped icon comes back through the callback and is
 * posted on as a request for its details.
 */
#include "game/screens/collection/illustrated_magic_stone_book_ui.h"

#include "game/screens/collection/illustrated_magic_stone_list_ui.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void IllustratedMagicStoneBookUi::Bind(LayoutBinder& layout) {
  layout.Bind("scroll_view_icon_list", view_);
  layout.Handle("ExitBtnSelector", this, &IllustratedMagicStoneBookUi::ExitBtnSelector);
  // There is one order only.
  layout.HandleNothing("MagicStoneListSortPropertyBtnSelector");
  layout.HandleNothing("MagicStoneListSortRankBtnSelector");
}

void IllustratedMagicStoneBookUi::OnNodesLoaded() {
  GetListIn<IllustratedMagicStoneListUi>(view_.get())->SetCallbackFunc([](const MagicStoneIconUi* icon) {
    PostUiCommand(UiCommandType::kShowMagicStoneDetail, icon->GetMagicStoneIdx());
  });
  ScrollBarUi::AddToPage(this, view_.get());
  Hide();
}

void IllustratedMagicStoneBookUi::Show() {
  BaseUi::Show();
  PostUiCommand(UiCommandType::kSetMagicStoneBookFilled, true);
}

void IllustratedMagicStoneBookUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  // Emptying waits for the end of the animation, so the icons stay in view while the page goes.
  PostUiCommand(UiCommandType::kSetMagicStoneBookFilled, false);
}

void IllustratedMagicStoneBookUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
