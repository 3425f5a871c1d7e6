/*
 * Runs the item page of the shop with its three views: items for gold and spirit stones, items for
 * runes, and the black markets. The first is handled here, the others by runes_ and markets_. tab_
 * decides which view is visible and where the shared buy and use buttons lead. Purchases and uses
 * go to the server, and their results return as UI commands, after which the visible tab reads the
 * player's data again. place_ and selected_ carry the selection of the first view through these
 * refreshes.
 */
#include "game/screens/shop/item_page_ui.h"

#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/shop/offers.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr engine::Color kText{255, 255, 255};

std::string GetItemCaption(int itemNo, const char* field) {
  return ClientDb::GetCaption(ClientDb::GetDBAttribute("item", itemNo, field).ToString());
}

}  // namespace

void ItemPageUi::Bind(LayoutBinder& layout) {
  using Self = ItemPageUi;
  BindViews(layout);
  for (size_t i = 0; i < items_.size(); ++i) layout.Bind("btn_item_" + Util::Int2Str(i + 1), items_[i]);
  layout.Bind("btn_selected_item", preview_);
  layout.Bind("label_item_name", name_);
  layout.Bind("label_item_desc", description_);
  layout.Bind("node_gold_wrapper", priceGroup_);
  layout.Bind("label_price", price_);
  layout.Bind("sprite_price_kind", currency_);
  layout.Bind("btn_item_buy", buy_);
  layout.Bind("btn_item_use", use_);
  layout.Bind("btn_buy_tens_check", tens_);
  layout.Bind("sprite_buy_tens_check", tensBox_);
  layout.Bind("sprite_buy_tens_bg", tensGround_);
  layout.Bind("sprite_buy_tens_text", tensText_);
  layout.Handle("UseBtnSelector", this, &Self::UseBtnSelector);
  layout.Handle("BuyBtnSelector", this, &Self::BuyBtnSelector);
  layout.Handle("BuyTensBtnSelector", this, &Self::BuyTensBtnSelector);

  layout.Hear(UiCommandType::kItemsChanged, this, &Self::OnItemsChanged);
  layout.Hear(UiCommandType::kRandomBoxOpened, this, &Self::OnRandomBoxOpened);
  layout.Hear(UiCommandType::kBuyItem, this, &Self::BuySelectedItem);
  layout.Hear(UiCommandType::kBossAppeared, this, &Self::OnBossAppeared);
  layout.Hear(UiCommandType::kBlackMarketScrollUsed, this, &Self::OnBlackMarketScrollUsed);
  layout.Hear(UiCommandType::kItemBought, this, &Self::OnItemBought);
  layout.Hear(UiCommandType::kCardLevelCapItemUsed, this, &Self::OnCardLevelCapItemUsed);
  layout.Hear(UiCommandType::kShowRankUpBonus, this, &Self::ShowRankUpBonus);
  // These two commands go straight to markets_, which remembers the market they are about.
  layout.Hear(UiCommandType::kRequestBlackMarketOpening, &markets_, &ItemPageMarkets::OpenPending);
  layout.Hear(UiCommandType::kBlackMarketOpened, &markets_, &ItemPageMarkets::OnOpened);
  layout.Hear(UiCommandType::kSetFreeBlackMarketMarkVisible, this, &Self::SetFreeMarketMark);
}

void ItemPageUi::BindViews(LayoutBinder& layout) {
  using Self = ItemPageUi;
  layout.Bind("node_title_wrapper", title_);
  layout.Bind("node_normal_wrapper", normalView_);
  layout.Bind("node_rune_wrapper", runeView_);
  layout.Bind("node_black_market_wrapper", marketView_);
  layout.Bind("node_free_market", freeMarketMark_);
  layout.Bind("btn_normal_tab", tabs_[0]);
  layout.Bind("btn_rune_tab", tabs_[1]);
  layout.Bind("btn_black_market_tab", tabs_[2]);
  runes_.Bind(layout);
  markets_.Bind(layout);
  layout.Handle("NormalTabBtnSelector", this, &Self::ShowFirstTab);
  layout.Handle("RuneTabBtnSelector", this, &Self::ShowRuneTab);
  layout.Handle("BlackMarketTabBtnSelector", this, &Self::ShowMarketTab);
  layout.Hear(UiCommandType::kShowItemUsePage, this, &Self::HideViews);
  layout.Hear(UiCommandType::kHideItemUsePage, this, &Self::ShowViews);
  layout.Hear(UiCommandType::kShowFirstItemTab, this, &Self::ShowFirstTab);
}

void ItemPageUi::OnNodesLoaded() {
  for (size_t i = 0; i < items_.size(); ++i) {
    items_[i]->SetCallbackFunc(static_cast<int>(i) + 1,
                               [this](int place, int, unsigned) { SelectItem(place); });
  }
  preview_->SetMode(ItemTile::ButtonMode::kDisplayOnly);
  // Sets callbacks on the rune buttons, so it has to wait until the nodes are loaded and bound.
  runes_.Init();
  freeMarketMark_->SetVisible(false);
  Schedule(&ItemPageUi::UpdateTimes, 1.0f);
  Hide();
}

void ItemPageUi::Show() {
  // The base class comes first because OnItemsChanged does nothing while the page is invisible.
  BaseUi::Show();
  // An ordinary visit starts the tab afresh, in the first view with place 1 and single purchases.
  // Coming back skips this and keeps place and purchase mode, refreshing only what is shown.
  if (!UiManager::Get()->IsComingBack()) return SetTabMode(tab_);
  // Who only fetched the money for it still finds what he wanted.
  ShowViews();
  OnItemsChanged();
}

void ItemPageUi::Hide() {
  BaseUi::Hide();
  // The use page must not outlast this one. The page hears this command itself too and answers it
  // with ShowViews.
  PostUiCommand(UiCommandType::kHideItemUsePage);
}

// -- Views

void ItemPageUi::SetTabMode(TabMode mode) {
  // Set before the views are shown, since SetViewsVisible chooses among them by tab_.
  tab_ = mode;
  ShowViews();
  switch (mode) {
    case TabMode::kNormal:
      // Reset before the selection, so that SelectItem shows the price of a single item.
      SetBuyTens(false);
      UpdateItems();
      SelectItem(1);
      break;
    case TabMode::kRunes:
      runes_.Update();
      runes_.Select(1);
      break;
    case TabMode::kMarkets: markets_.Update(); break;
  }
}

// No way leads to the tabs: what runes buy is still to come.
void ItemPageUi::SetViewsVisible(bool visible) {
  title_->SetVisible(visible);
  normalView_->SetVisible(visible && tab_ == TabMode::kNormal);
  runeView_->SetVisible(visible && tab_ == TabMode::kRunes);
  marketView_->SetVisible(visible && tab_ == TabMode::kMarkets);
  for (const auto& tab : tabs_) tab->SetVisible(false);
}

void ItemPageUi::UpdateTimes(float) {
  if (!IsVisible()) return;
  // Selecting the same place again recalculates the waiting time. The first view shows no time and
  // needs no update here.
  if (tab_ == TabMode::kRunes) runes_.SelectAgain();
  if (tab_ == TabMode::kMarkets) markets_.Update();
}

// -- The items for gold and spirit stones

void ItemPageUi::UpdateItems() {
  const std::map<int, int>& shelf = LobbyContext::GetItemShopPlaceIdxPairsMap();
  for (size_t i = 0; i < items_.size(); ++i) {
    const auto found = shelf.find(static_cast<int>(i) + 1);
    // A place is shown only if the shelf has an item for it and that item also has an offer.
    const bool isTaken = found != shelf.end() && HasOffer("item", found->second);
    items_[i]->SetVisible(isTaken);
    if (isTaken) items_[i]->SetItemData(found->second, Me().GetItemQuantity(found->second));
  }
}

void ItemPageUi::SelectItem(int place) {
  place_ = place;
  const std::map<int, int>& shelf = LobbyContext::GetItemShopPlaceIdxPairsMap();
  const auto found = shelf.find(place);
  // Unlike on the rune shelf, an empty place is accepted as a selection and gives item 0. place_
  // keeps the requested place, so a later refresh tries it again.
  selected_ = found == shelf.end() ? 0 : found->second;
  for (size_t i = 0; i < items_.size(); ++i) items_[i]->SetSelected(static_cast<int>(i) + 1 == place);
  preview_->SetItemData(selected_);
  name_->SetCaption(GetItemCaption(selected_, "name_capt_id"));
  // ShowLock enables or disables the buy button, while ShowPrice decides whether it is visible. A
  // locked ticket with a price therefore keeps its button, but disabled.
  ShowLock();
  ShowPrice();

  const ItemCategory category = Util::ItemNoToItemCategory(selected_);
  use_->SetVisible(category == ItemCategory::kRandomBox || category == ItemCategory::kCrystal ||
                   category == ItemCategory::kPhilosopherStone);
  SetEnabled(use_, Me().GetItemQuantity(selected_) > 0);
}

// Some tickets are sold only to who has been that far.
void ItemPageUi::ShowLock() {
  const ScoreAchiveIdentifier point = GetMissingBattlePoint(selected_);
  const bool isLocked = point != 0;
  preview_->SetLock(isLocked);
  SetEnabled(buy_, !isLocked);
  SetWarning(description_, isLocked, kText);
  // A locked ticket shows what is still to be done in place of its description; point 1 stands for
  // phase 5, the other for phase 10.
  description_->SetCaption(
      isLocked ? ClientDb::GetCaption(point == 1 ? "need_clear_record_phase5" : "need_clear_record_phase10")
               : GetItemCaption(selected_, "desc_capt_id"));
}

// The price of one item times the number bought at once: 300 at a count of 10 gives 3000.
// BuySelectedItem sends the same count, so the price shown and the request agree.
Price ItemPageUi::GetPrice() const {
  Price price = Price::OfItem(selected_);
  price.amount *= GetCount();
  return price;
}

void ItemPageUi::ShowPrice() {
  const Price price = GetPrice();
  price_->SetCaption(Util::Int2IncludeCommasString(price.amount));
  ShowPicture(currency_, price.GetPicture());
  // An amount of 0 means that the item is not for sale, and all that belongs to buying disappears,
  // including the choice of ten.
  const bool isSold = price.amount > 0;
  // The widgets have different types, so they are gathered as plain node pointers for this loop;
  // the members go on owning them.
  for (engine::Node* part :
       std::initializer_list<engine::Node*>{buy_.get(), priceGroup_.get(), tens_.get(), tensBox_.get(),
                                            tensGround_.get(), tensText_.get(), currency_.get()}) {
    part->SetVisible(isSold);
  }
}

void ItemPageUi::SetBuyTens(bool buyTens) {
  buysTens_ = buyTens;
  ShowPicture(tensBox_, buyTens ? "Graphics/Lobby/UI/Image/Item/item_check.png"
                                : "Graphics/Lobby/UI/Image/Item/item_check_box.png");
  preview_->SetBuyTensMode(buyTens);
  for (const auto& item : items_) item->SetBuyTensMode(buyTens);
  // The total depends on the count, so it is shown again once the new mode is stored.
  ShowPrice();
}

void ItemPageUi::BuyTensBtnSelector() {
  if (tab_ == TabMode::kNormal) SetBuyTens(!buysTens_);
}

// -- Buying and using

void ItemPageUi::BuyBtnSelector() {
  // The rune shelf makes its own checks and has its own messages; nothing below applies to it.
  if (tab_ == TabMode::kRunes) return runes_.Buy();
  if (tab_ != TabMode::kNormal) return;
  const Price price = GetPrice();
  if (price.amount <= 0 || !price.CheckOwned()) return;
  // Gold is spent without a question. For any other currency a box asks first, and its Yes posts
  // kBuyItem, which leads to BuySelectedItem as well.
  if (price.currency == AssetType::kGold) return BuySelectedItem();
  PostUiCommand(
      UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("buy_item_by_spirit_stone_title"),
      Util::FormatText(ClientDb::GetCaption("buy_item_by_spirit_stone_content"),
                       {price.amount, GetItemCaption(selected_, "name_capt_id")}),
      UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, UiCommandType::kBuyItem, MessageBoxBtnType::kYes);
}

void ItemPageUi::BuySelectedItem() {
  // The command from the box carries no item, so selection and count are read only now, when the
  // player has agreed.
  ServerCommunicator::Get()->RequestBuyItem(selected_, GetCount());
}

// A random box is opened by the server right away and answered by kRandomBoxOpened. Crystals and
// philosopher stones lead to the use page instead, which is told the item by its text id.
void ItemPageUi::UseBtnSelector() {
  if (tab_ == TabMode::kRunes) return runes_.Use();
  switch (Util::ItemNoToItemCategory(selected_)) {
    case ItemCategory::kRandomBox: ServerCommunicator::Get()->RequestUseRandomBox(); break;
    case ItemCategory::kCrystal:
    case ItemCategory::kPhilosopherStone:
      PostUiCommand(UiCommandType::kShowItemUsePage, ClientDb::ToId("item", selected_));
      break;
    default: break;
  }
}

// -- News

void ItemPageUi::OnItemsChanged() {
  // A hidden page can ignore the news, because Show reads the data again.
  if (!IsVisible()) return;
  if (tab_ == TabMode::kNormal) {
    UpdateItems();
    // Selecting the same place once more also refreshes what depends on the quantity, such as
    // whether the use button is enabled.
    SelectItem(place_);
  } else if (tab_ == TabMode::kRunes) {
    runes_.Update();
    runes_.SelectAgain();
  }
}

void ItemPageUi::OnRandomBoxOpened(int itemNo) {
  constexpr int kItem = 0;
  PostUiCommand(UiCommandType::kShowObtainedItemMessageBox, kItem, itemNo, UiCommandType::kCloseOnly,
                MessageBoxBtnType::kConfirm);
}

void ItemPageUi::OnBossAppeared() {
  if (IsVisible()) runes_.TellBossCalled();
}

void ItemPageUi::OnBlackMarketScrollUsed() {
  if (IsVisible()) runes_.TellMarketOpened();
}

void ItemPageUi::OnItemBought() {
  // The tab is checked because runes_ judges by its own selection, which says nothing about a
  // purchase made in the first view.
  if (IsVisible() && tab_ == TabMode::kRunes) runes_.TellLimitRaised();
}

// With the last of them the player is back among the items.
void ItemPageUi::OnCardLevelCapItemUsed() {
  // The quantity decides: at 0 the use page closes, while with one or more left it stays and is
  // refreshed for the next use. The item is the one selected on the rune shelf, from where the use
  // page was opened.
  PostUiCommand(Me().GetItemQuantity(runes_.GetSelected()) < 1 ? UiCommandType::kHideItemUsePage
                                                               : UiCommandType::kRefreshItemUseCard);
}

// Follows the box from TellLimitRaised, whose confirm button posts the command for this one.
void ItemPageUi::ShowRankUpBonus() {
  if (!IsVisible()) return;
  PostUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("success_increase_rank_title"),
                Util::MakeRankUpBonusMessage(), UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
}

void ItemPageUi::SetFreeMarketMark(bool visible) {
  // A change that arrives while the page is hidden is dropped, and the mark stays as it was; it
  // starts out hidden.
  if (IsVisible()) freeMarketMark_->SetVisible(visible);
}
