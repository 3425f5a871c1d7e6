/*
 * Fills the slots of the special sale and carries a purchase from the tap to the server. A tap
 * passes the hours check, stores its item number in asked_, has the price checked and posts a
 * question; the yes command leads to Buy, which sends asked_. Once the purchase is announced,
 * OnBought redraws everything and tells the player if nothing is left. The offer is read from Me()
 * at each redraw.
 */
#include "game/screens/shop/black_market_sale.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr int kTallWindow = 1;
constexpr int kPaidInRunes = 0, kPaidInThings = 1;
constexpr int kCrystals[] = {1, 2};  // the only items that are taken as money

// An item outside kCrystals counts as not owned, however many the player has. A price of 3 pieces
// of such an item gives 0 < 3 in CanPay and is refused, while a price without an item, number 0
// and quantity 0, gives 0 < 0 and passes.
int GetOwnedMoney(int itemNo) {
  const bool isMoney = std::find(std::begin(kCrystals), std::end(kCrystals), itemNo) != std::end(kCrystals);
  return isMoney ? Me().GetItemQuantity(itemNo) : 0;
}

void ShowLackOfItemBox(int itemNo) {
  const std::string name =
      ClientDb::GetCaption(ClientDb::GetDBAttribute("item", itemNo, "name_capt_id").ToString());
  PostUiCommand(UiCommandType::kShowOneButtonMessageBox,
                Util::FormatText(ClientDb::GetCaption("not_enough_item_title"), {name}),
                Util::FormatText(ClientDb::GetCaption("not_enough_item_content"), {name}),
                UiCommandType::kCloseOnly, MessageBoxBtnType::kYes);
}

// Tells what the player lacks.
bool CanPay(int specialItemNo) {
  const auto price = [specialItemNo](const char* field) {
    return ClientDb::GetDBAttribute("black_market_special_item", specialItemNo, field).ToInt();
  };
  // The first shortage ends the check, so gold is not looked at when spirit stones are lacking.
  // This branch posts no box itself, unlike the ones below.
  if (!Price::SpiritStones(price("spirit_stone_price")).CheckOwned() ||
      !Price::Gold(price("gold_price")).CheckOwned()) {
    return false;
  }
  if (Me().GetMedal() < price("medal_price")) {
    ShowOneButtonMessageBox("not_enough_medal_title", "not_enough_medal_content_2", UiCommandType::kCloseOnly,
                            MessageBoxBtnType::kYes);
  } else if (GetOwnedMoney(price("item_idx")) < price("item_quantity")) {
    ShowLackOfItemBox(price("item_idx"));
  } else if (!HasRunes(GetRunePrice("black_market_special_item", specialItemNo))) {
    ShowOneButtonMessageBox("not_enough_rune_title", "not_enough_rune_content", UiCommandType::kCloseOnly,
                            MessageBoxBtnType::kYes);
  } else {
    return true;
  }
  return false;
}

}  // namespace

void BlackMarketSale::Bind(LayoutBinder& layout) {
  layout.Bind("item_discount_purchase_offset", part_);
  layout.Bind("label_item_discount_purchase_info", info_);
  layout.Bind("label_item_discount_purchase_time", time_);
  for (size_t i = 0; i < items_.size(); ++i) {
    layout.Bind("item_discount_purchase_slot_" + std::to_string(i + 1), items_[i]);
  }
  runes_.Bind(layout, "label_");
  layout.Bind("label_crystal_1", crystals_[0]);
  layout.Bind("label_crystal_2", crystals_[1]);
  layout.Bind("label_medal", medals_);
  layout.Bind("node_boss_wrapper", bossRunes_);
  layout.Bind("node_dungeon_wrapper", dungeonRunes_);
  layout.Bind("node_crystal_wrapper", crystalCounts_);
  layout.Bind("node_medal_wrapper", medalCount_);
  layout.Hear(UiCommandType::kBuyBlackMarketSpecialItem, this, &BlackMarketSale::Buy);
  layout.Hear(UiCommandType::kBlackMarketSpecialItemBought, this, &BlackMarketSale::OnBought);
}

void BlackMarketSale::Init() {
  for (const auto& item : items_) item->SetCallbackFunc([this](int itemNo) { OnItemTapped(itemNo); });
}

void BlackMarketSale::Update() {
  info_->SetCaption(GetInfo());
  const std::vector<DiscountSaleItem>& offer = Me().GetDiscountSaleItemData().items;
  for (size_t i = 0; i < items_.size(); ++i) {
    // Slots past the end of the offer get a blank item, or they would go on showing what they held
    // before. With four items on offer, these are the fifth and sixth slots.
    items_[i]->SetSaleItem(i < offer.size() ? offer[i] : DiscountSaleItem());
  }
  UpdateCounts();
}

void BlackMarketSale::UpdateCounts() {
  const bool hasRoom = LobbyContext::GetResourceType() == kTallWindow;
  // -1 matches neither kind of payment, so without room all four wrappers are hidden. With room, a
  // priceType of 0 shows the two for runes, and 1 those for crystals and medals.
  const int money = hasRoom ? Me().GetDiscountSaleItemData().priceType : -1;
  for (const auto& node : {bossRunes_, dungeonRunes_}) node->SetVisible(money == kPaidInRunes);
  for (const auto& node : {crystalCounts_, medalCount_}) node->SetVisible(money == kPaidInThings);
  runes_.Update();
  // Label i shows how many the player owns of item kCrystals[i], so both arrays need the same
  // length and order.
  for (size_t i = 0; i < crystals_.size(); ++i) {
    crystals_[i]->SetCaption(FormatOwnedCount(Me().GetItemQuantity(kCrystals[i])));
  }
  medals_->SetCaption(FormatOwnedCount(Me().GetMedal()));
}

// -- Buying

void BlackMarketSale::OnItemTapped(int itemNo) {
  if (!hours_.CheckOpen()) return;
  asked_ = itemNo;
  if (!CanPay(itemNo)) return;
  PostUiCommand(UiCommandType::kShowBlackMarketSpecialItemMessageBox, itemNo,
                UiCommandType::kBuyBlackMarketSpecialItem, MessageBoxBtnType::kYes, UiCommandType::kCloseOnly,
                MessageBoxBtnType::kNo);
}

void BlackMarketSale::Buy() {
  // The question may have stood open past closing time, so the hours are checked again before
  // anything is sent.
  if (hours_.CheckOpen()) ServerCommunicator::Get()->RequestBuyDiscountSaleItem(asked_);
}

void BlackMarketSale::OnBought() {
  Update();
  const std::vector<DiscountSaleItem>& offer = Me().GetDiscountSaleItemData().items;
  // One item with a count above 0 is enough to keep the market open. Otherwise the box gets the
  // command on which the market screen closes.
  if (std::any_of(offer.begin(), offer.end(), [](const DiscountSaleItem& item) { return item.count > 0; }))
    return;
  ShowOneButtonMessageBox("discount_sale_item_remaind_count_lack_title",
                          "discount_sale_item_remaind_count_lack_desc",
                          UiCommandType::kCloseBlackMarketSoldOut);
}
