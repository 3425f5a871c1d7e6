/*
 * Shows three fixed items with the owned quantities, keeps one of them selected and buys one piece
 * of it on demand. ShowItems fills the tiles and selects the first; a touch on a tile reaches the
 * same ItemBtnSelector through the callback set in OnNodesLoaded. The selected number is what the
 * buy button later uses, so ShowItems has to run before a purchase makes sense.
 */
#include "game/screens/battle_prep/ready_room_items.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/price.h"
#include "game/ui/widget_parts.h"

namespace {

// The order is that of the tiles: the first name belongs to item_btn1_conn, the third to
// item_btn3_conn.
constexpr const char* kItems[] = {"mana_enhancer", "unlimited_shield", "one_off_mama_recovery"};
constexpr int kOnTop = 20000;  // the selected one; the others lie just below

}  // namespace

void ReadyRoomItems::Bind(LayoutBinder& layout) {
  layout.Bind("node_item_ui", panel_);
  layout.Bind("item_btn1_conn", items_[0]);
  layout.Bind("item_btn2_conn", items_[1]);
  layout.Bind("item_btn3_conn", items_[2]);
  layout.Bind("item_desc_label", description_);
  layout.Bind("buy_btn_conn", buy_);
  layout.Bind("price_label_conn", price_);
  layout.Bind("sprite_price_kind", currency_);
  layout.Handle("BuyBtnSelector", this, &ReadyRoomItems::BuyBtnSelector);
}

void ReadyRoomItems::OnNodesLoaded() {
  for (int slot = 0; slot < 3; ++slot) {
    items_[slot]->SetMode(ItemTile::ButtonMode::kTouchable);
    items_[slot]->SetCallbackFunc(
        slot, [this](int index, int itemNo, unsigned) { ItemBtnSelector(index, itemNo); });
  }
}

void ReadyRoomItems::SetVisible(bool visible) {
  panel_->SetVisible(visible);
  // The buy button is switched along with the panel by a call of its own.
  buy_->SetVisible(visible);
}

void ReadyRoomItems::ShowItems() {
  for (int slot = 0; slot < 3; ++slot) {
    items_[slot]->SetItemData(ClientDb::ToNo("item", kItems[slot]), Me().GetItemQuantity(kItems[slot]));
  }
  // Selecting a tile also fills the price and the description, which would otherwise keep their
  // earlier content.
  ItemBtnSelector(0, items_[0]->GetItemNo());
}

// Unlike ShowItems this leaves the selection alone, so new quantities do not throw the player back
// to the first tile.
void ReadyRoomItems::UpdateCounts() {
  for (const auto& item : items_) {
    item->SetItemData(item->GetItemNo(), Me().GetItemQuantity(item->GetItemNo()));
  }
}

void ReadyRoomItems::ItemBtnSelector(int slot, int itemNo) {
  selectedNo_ = itemNo;
  // Every tile is set again, which also takes the mark and the top place from the one selected
  // before.
  for (int i = 0; i < 3; ++i) {
    items_[i]->SetSelected(i == slot);
    items_[i]->SetZOrder(i == slot ? kOnTop : kOnTop - 1);
  }
  const Price price = Price::OfItem(itemNo);
  price_->SetCaption(Util::Int2IncludeCommasString(price.amount));
  ShowPicture(currency_, price.GetPicture());
  description_->SetCaption(
      ClientDb::GetCaption(ClientDb::GetDBAttribute("item", itemNo, "desc_capt_id").ToString(), false));
}

void ReadyRoomItems::BuyBtnSelector() {
  // The price is looked up anew, and the request goes out only if CheckOwned agrees.
  if (Price::OfItem(selectedNo_).CheckOwned()) ServerCommunicator::Get()->RequestBuyItem(selectedNo_, 1);
}
