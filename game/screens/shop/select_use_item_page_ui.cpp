/*
 * Opens above the item page when kShowItemUsePage brings an item's id, and lists the player's
 * cards to choose from. Opening stores the id, picks the title, sorts and fills the list, then
 * shows the page. The list takes over from there, and closing comes back as a command, from the
 * exit button or from a box. The tiles are dropped once the page has gone.
 */
#include "game/screens/shop/select_use_item_page_ui.h"

#include <algorithm>

#include "game/app/util_game.h"
#include "game/app/util_language.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void SelectUseItemPageUi::Bind(LayoutBinder& layout) {
  using Self = SelectUseItemPageUi;
  layout.Bind("title_text_image_conn", title_);
  layout.Bind("align_by_property_btn_conn", sortByProperty_);
  layout.Bind("align_by_reinforce_btn_conn", sortByReinforce_);
  layout.Bind("small_card_list_conn", view_);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("AlignByPropertyBtnSelector", this, &Self::AlignByPropertyBtnSelector);
  layout.Handle("AlignByReinforceBtnSelector", this, &Self::AlignByReinforceBtnSelector);
  layout.Hear(UiCommandType::kShowItemUsePage, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kHideItemUsePage, this, &Self::OnClosed);
  layout.Hear(UiCommandType::kHideItemUsePageOnly, this, &Self::OnClosed);
}

void SelectUseItemPageUi::OnNodesLoaded() {
  // The list is taken out of the bound scroll view, so this has to wait until the nodes are
  // loaded.
  cards_ = GetListIn<SelectUseCrystalCardSmallBtnListUi>(view_.get());
  ScrollBarUi::AddToPage(this, view_.get());
  Hide();
}

void SelectUseItemPageUi::OnOpened(const std::string& itemId) {
  // The id comes first, as both the title and the list are made from it. The order of sorting is
  // kept from the last opening.
  itemId_ = itemId;
  ShowTitle();
  SetSortOrder(sortOrder_);
  Show();
}

void SelectUseItemPageUi::OnClosed() {
  // The hiding commands can come while the page is closed; then there is nothing to animate or
  // clear.
  if (IsVisible()) Hide();
}

// Clearing waits for the end of the animation, as the tiles would otherwise vanish while the page
// is still in sight.
void SelectUseItemPageUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  cards_->ClearList();
}

void SelectUseItemPageUi::ShowTitle() {
  const ItemCategory category = Util::ItemNoToItemCategory(ClientDb::ToNo("item", itemId_));
  const char* picture = category == ItemCategory::kCrystal                ? "content_title_11"
                        : category == ItemCategory::kPhilosopherStone     ? "content_title_12"
                        : category == ItemCategory::kCardLevelCapIncrease ? "content_title_28"
                                                                          : nullptr;
  // Another category leaves the title's picture as it was.
  if (!picture) return;
  ShowPicture(title_, Util::ConvertResourcePathByLanguageOpt(std::string("Graphics/Lobby/UI/Image/kor/") +
                                                             picture + ".png"));
}

void SelectUseItemPageUi::SetSortOrder(SortOrder order) {
  sortOrder_ = order;
  // Just one of the two buttons is visible, the one named after the order in force. Tapping it
  // calls this with the other order, which swaps the buttons.
  sortByProperty_->SetVisible(order == kByProperty);
  sortByReinforce_->SetVisible(order == kByReinforce);
  constexpr CardGrade kAllGrades = -1;
  std::vector<const CardData*> cards = Me().GetCardDataList(kAllGrades);
  std::sort(cards.begin(), cards.end(),
            order == kByProperty ? CardData::CompareByProperty : CardData::CompareByReinforce);
  // The whole list is built anew, so it also goes back to its beginning instead of staying where
  // the old order was scrolled to.
  cards_->UpdateList(cards, itemId_);
  cards_->ResetPosition();
}

void SelectUseItemPageUi::ExitBtnSelector() {
  // Leaving goes by the same command that the crystal box posts on yes, so OnClosed serves both.
  PostUiCommand(UiCommandType::kHideItemUsePage);
}
