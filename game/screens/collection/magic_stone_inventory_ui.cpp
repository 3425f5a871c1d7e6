/*
 * Runs the player's store of magic stones with two tabs, one for looking at stones and one for
 * selling several at once. TryShow brings a tab to the front, and ShowList fills its list.
 * Expanding and selling take the same path: a button opens a question, its yes button posts a
 * command that this page hears, the request goes to the server, and the reply redraws the counts.
 * selected_ holds the numbers of the ticked stones and touchedNo_ the last touched one, which the
 * information box and its replies refer to.
 */
#include "game/screens/collection/magic_stone_inventory_ui.h"

#include <algorithm>

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/price.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

using enum UiCommandType;

namespace {

void ShowButton(engine::ControlButton* button, const std::string& picture) {
  Util::ChangeControlButtonSprite(
      button, Util::ConvertResourcePathByLanguageOpt("Graphics/Lobby/UI/Image/" + picture + ".png"));
}

// An order other than grade or wish gets the picture for sorting by property.
const char* GetSortingPicture(MagicStoneListSortingType order) {
  switch (order) {
    case MagicStoneListSortingType::kByGrade: return "Button/kor/btn_sorting_grade";
    case MagicStoneListSortingType::kByWish: return "Button/kor/btn_favorites";
    default: return "kor/card_list_sorting_btn_by_property";
  }
}

std::string Format(const char* caption, const std::vector<Util::FormatValue>& values) {
  return Util::FormatText(ClientDb::GetCaption(caption), values);
}

// Nothing is done here after the question. The no button just closes the box, and the yes button
// posts the given command, which Bind has tied to the next step.
void Ask(const char* title, const std::string& content, UiCommandType yes) {
  PostUiCommand(kShowTwoButtonMessageBox, ClientDb::GetCaption(title), content, kCloseOnly,
                MessageBoxBtnType::kNo, yes, MessageBoxBtnType::kYes);
}

}  // namespace

void MagicStoneInventoryUi::Bind(LayoutBinder& layout) {
  BindTab(layout, kInventory, "inventory", "label_inventory");
  // The labels of this tab follow another pattern than its buttons, as in label_sell_has_count
  // beside btn_sell_tab, so BindTab takes both names.
  BindTab(layout, kSell, "sell", "label_sell_has");
  layout.Bind("btn_expend", expand_);
  layout.Bind("label_select_count", selectCount_);
  layout.Bind("label_select_price_count", selectPrice_);
  layout.Bind("node_not_have_magic_stone_info", nothing_);
  layout.Bind("label_not_have_magic_stone", nothingLabel_);

  using Self = MagicStoneInventoryUi;
  layout.Handle("InventoryTabBtnSelector", this, &Self::InventoryTabBtnSelector);
  layout.Handle("SellTabBtnSelector", this, &Self::SellTabBtnSelector);
  layout.Handle("ExpendBtnSelector", this, &Self::ExpendBtnSelector);
  layout.Handle("SortingBtnSelector", this, &Self::SortingBtnSelector);
  layout.Handle("SellBtnSelector", this, &Self::SellBtnSelector);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);

  layout.Hear(kShowMagicStoneInventoryTab, this, &Self::InventoryTabBtnSelector);
  layout.Hear(kMagicStoneWishAdded, this, &Self::OnWishChanged);
  layout.Hear(kMagicStoneWishRemoved, this, &Self::OnWishChanged);
  layout.Hear(kExpandMagicStoneInventory, this, &Self::OnExpansionConfirmed);
  layout.Hear(kMagicStoneInventoryExpanded, this, &Self::OnExpanded);
  layout.Hear(kSellMagicStones, this, &Self::OnSaleConfirmed);
  layout.Hear(kMagicStonesSold, this, &Self::OnSold);
}

void MagicStoneInventoryUi::BindTab(LayoutBinder& layout, InventoryType type, const std::string& name,
                                    const std::string& label) {
  Tab& tab = tabs_[type];
  layout.Bind("btn_" + name + "_tab", tab.button);
  layout.Bind("node_" + name + "_wrapper", tab.wrapper);
  layout.Bind(label + "_count", tab.count);
  layout.Bind(label + "_price_count", tab.pieces);
  layout.Bind("btn_" + name + "_sorting", tab.sorting);
  layout.Bind("scrollview_" + name + "_list", tab.view);
}

void MagicStoneInventoryUi::OnNodesLoaded() {
  // Both tabs share one touch handler, which tells them apart by type_.
  for (Tab& tab : tabs_) {
    tab.list = GetListIn<MagicStoneListUi>(tab.view.get());
    tab.list->SetMagigcStoneCallbackFunc([this](MagicStoneIconUi* icon) { MagicStoneIconSelector(icon); });
    ScrollBarUi::AddToPage(this, tab.view.get());
  }
  nothingLabel_->SetCaption(ClientDb::GetCaption("no_have_magic_stone_desc"));
  Hide();
}

void MagicStoneInventoryUi::Show() {
  BaseUi::Show();
  // The tab that was in front last time comes back, but with a fresh list and without ticks.
  TryShow(type_);
}

// -- What the tab in front shows

void MagicStoneInventoryUi::TryShow(InventoryType type) {
  type_ = type;
  // Ticks don't outlive a change of tab. They go before ShowList, which would otherwise set them
  // again.
  selected_.clear();
  for (Tab& tab : tabs_) {
    const bool isInFront = &tab == &tabs_[type];
    tab.wrapper->SetVisible(isInFront);
    ShowButton(tab.button.get(),
               std::string("Button_tab/kor/") + tab.picture + (isInFront ? "" : "_disable"));
    // The tab behind gives up its tiles; it is filled again when it comes to the front.
    if (!isInFront) tab.list->ClearList();
  }
  ShowList(MagicStoneListSortingType::kByProperty);
  UpdateMagicStoneCount();
  UpdateMagicStoneSelectCount();
}

// The ticks stay.
void MagicStoneInventoryUi::ShowList(MagicStoneListSortingType order) {
  order_ = order;
  const Tab& tab = tabs_[type_];
  ShowButton(tab.sorting.get(), GetSortingPicture(order));
  tab.list->UpdateMagicStoneSell(-1, order, MagicStoneRankType::kNone);
  // The list isn't told of selected_ when it is refilled, so the ticks are put back one by one.
  for (int no : selected_) tab.list->UpdateMagicStoneData(no, true);
}

void MagicStoneInventoryUi::UpdateMagicStoneCount() {
  // The count covers the stones worn by spirits too, as it is the size of the whole list.
  const int owned = static_cast<int>(Me().GetMagicStoneDataList().size());
  const Tab& tab = tabs_[type_];
  tab.count->SetCaption(Util::FormatText("%d/%d", {owned, GetMagicStoneRoom()}));
  tab.pieces->SetCaption(Util::Int2Str(Me().GetMagicStoneSummonData().piece));
  SetEnabled(expand_, CanExpandMagicStoneRoom());
  // This depends on the stones owned, not on the list, so both tabs agree on it.
  nothing_->SetVisible(owned == 0);
}

void MagicStoneInventoryUi::UpdateMagicStoneSelectCount() {
  selectCount_->SetCaption(Util::FormatText(
      "%d/%d", {static_cast<int>(selected_.size()), SharedConfig::Get().ms_inventory_select_limit_size}));
  // The sum is worked out anew from selected_, so this has to be called after each change to it.
  selectPrice_->SetCaption(Util::Int2IncludeCommasString(GetSelectedPrice()));
}

// -- Touches

void MagicStoneInventoryUi::InventoryTabBtnSelector() {
  // Touching the tab in front does nothing, which keeps its order.
  if (type_ != kInventory) TryShow(kInventory);
}

void MagicStoneInventoryUi::SellTabBtnSelector() {
  if (type_ != kSell) TryShow(kSell);
}

void MagicStoneInventoryUi::SortingBtnSelector() {
  using enum MagicStoneListSortingType;
  // The orders go round: property, grade, wish and back to property.
  ShowList(order_ == kByProperty ? kByGrade : order_ == kByGrade ? kByWish : kByProperty);
}

void MagicStoneInventoryUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void MagicStoneInventoryUi::MagicStoneIconSelector(MagicStoneIconUi* icon) {
  // The number is stored before the tabs part ways, since ToggleSelection, OnWishChanged and
  // OnSaleConfirmed read it from the field.
  touchedNo_ = icon->GetMagicStoneServerNo();
  if (type_ == kSell) return ToggleSelection(icon);
  // The -1 stands where the equip page passes its spirit, as none is involved here.
  PostUiCommand(kShowOwnMagicStoneInfo, PopupMagicStoneInfoMode::kSell, -1, touchedNo_);
}

void MagicStoneInventoryUi::ToggleSelection(MagicStoneIconUi* icon) {
  const MagicStoneData* stone = Me().GetMagicStoneData(touchedNo_);
  // A stone worn by a spirit can't be ticked for sale.
  if (!stone || stone->attached != 0) return;
  const auto ticked = std::find(selected_.begin(), selected_.end(), touchedNo_);
  const bool isTicked = ticked != selected_.end();
  // Removal is tried before the limit is checked, so a full selection can still be reduced. With a
  // limit of 10 and 10 ticked, an eleventh stone is refused and the count stays.
  if (isTicked) {
    selected_.erase(ticked);
  } else if (static_cast<int>(selected_.size()) < SharedConfig::Get().ms_inventory_select_limit_size) {
    selected_.push_back(touchedNo_);
  } else {
    return;
  }
  // isTicked was taken before the change, so its opposite is the new state.
  icon->SetCheckVisible(!isTicked);
  UpdateMagicStoneSelectCount();
}

void MagicStoneInventoryUi::OnWishChanged() {
  // The information box is opened from this tab alone, so its list is the one holding the stone
  // whose wish changed.
  if (IsVisible()) tabs_[kInventory].list->UpdateMagicStoneData(touchedNo_, false);
}

// -- More room

void MagicStoneInventoryUi::ExpendBtnSelector() {
  const SharedConfig& config = SharedConfig::Get();
  // Without enough gold the question isn't even asked.
  if (!Price::Gold(config.ms_inventory_expansion_gold).CheckOwned()) return;
  // The room after the last possible expansion: an initial 50 with 5 expansions of 10 would give
  // 50 + 10 * 5 = 100.
  const int mostRoom = config.ms_inventory_initial_size +
                       config.ms_inventory_expansion_size * config.ms_inventory_expansion_limit_count;
  Ask("magic_stone_inventory_expend_title",
      Format("magic_stone_inventory_expend_desc",
             {Util::Int2IncludeCommasString(config.ms_inventory_expansion_gold),
              config.ms_inventory_expansion_size, mostRoom}),
      kExpandMagicStoneInventory);
}

void MagicStoneInventoryUi::OnExpansionConfirmed() {
  // Other pages may be in front when the command is posted, so a hidden page sends no request.
  if (IsVisible()) ServerCommunicator::Get()->RequestMagicStoneExpend();
}

void MagicStoneInventoryUi::OnExpanded() {
  if (IsVisible()) UpdateMagicStoneCount();
}

// -- Selling

int MagicStoneInventoryUi::GetSelectedPrice() const {
  int price = 0;
  for (int no : selected_) {
    const MagicStoneData* stone = Me().GetMagicStoneData(no);
    // A number without a stone adds nothing. The price depends on the grade alone, so stones worth
    // 100 and 300 make 400.
    if (stone) price += GetMagicStoneRankData(stone->grade).sellingPrice;
  }
  return price;
}

void MagicStoneInventoryUi::SellBtnSelector() {
  // With nothing ticked there is nothing to ask about.
  if (selected_.empty()) return;
  Ask("magic_stone_sell_title",
      Format("magic_stones_sell_desc",
             {static_cast<int>(selected_.size()), Util::Int2IncludeCommasString(GetSelectedPrice())}),
      kSellMagicStones);
}

// Either for the ticked stones or, on the first tab, for the one whose information is open.
void MagicStoneInventoryUi::OnSaleConfirmed() {
  if (!IsVisible()) return;
  // The gold is noted before the request, because OnSold works out the proceeds from the
  // difference.
  goldBeforeSale_ = Me().GetGold();
  ServerCommunicator::Get()->RequestMagicStoneSell(type_ == kSell ? selected_ : std::vector{touchedNo_});
}

void MagicStoneInventoryUi::OnSold() {
  if (!IsVisible()) return;
  // The selection is emptied first, so that the price falls to 0 and ShowList doesn't try to tick
  // stones that are gone.
  selected_.clear();
  UpdateMagicStoneCount();
  UpdateMagicStoneSelectCount();
  // The order in use is passed again, so the list keeps its sorting after a sale.
  ShowList(order_);
  PostUiCommand(kShowOneButtonMessageBox, ClientDb::GetCaption("magic_stone_sell_success_title"),
                Format("magic_stone_sell_success_desc",
                       {Util::Int2IncludeCommasString(Me().GetGold() - goldBeforeSale_)}),
                kCloseOnly, MessageBoxBtnType::kConfirm);
}
