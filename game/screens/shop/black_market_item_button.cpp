/*
 * Shows one special item on sale and reports taps on it. SetSaleItem keeps the record and redraws
 * the button from it, and a tap hands the number of that kept item to the callback, which the
 * owner has to set.
 */
#include "game/screens/shop/black_market_item_button.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/screens/shop/offers.h"
#include "game/ui/widget_parts.h"

void BlackMarketItemButton::Bind(LayoutBinder& layout) {
  layout.Bind("btn_item", button_);
  layout.Bind("sprite_item_slot_bg", picture_);
  layout.Bind("label_item_count", count_);
  layout.Bind("sprite_item_sold_out", soldOut_);
  layout.Handle("ItemBtnSelector", this, &BlackMarketItemButton::ItemBtnSelector);
}

void BlackMarketItemButton::SetSaleItem(const DiscountSaleItem& item) {
  item_ = item;
  SetVisible(item.idx != 0 && HasOffer("black_market_special_item", item.idx));
  if (!IsVisible()) return;
  ShowPicture(picture_,
              ClientDb::GetDBAttribute("black_market_special_item", item.idx, "item_image_res").ToString());
  count_->SetCaption(Util::FormatText(ClientDb::GetCaption("remain_discount_sale_item_count"), {item.count}));
  // A sold-out item stays in view with its mark but takes no taps.
  soldOut_->SetVisible(item.count == 0);
  button_->SetTouchEnabled(item.count != 0);
}

void BlackMarketItemButton::ItemBtnSelector() {
  if (callback_) callback_(item_.idx);
}
