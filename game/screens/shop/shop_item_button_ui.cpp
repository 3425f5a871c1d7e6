/*
 * Turns one offer into a button of the currency shop. SetShopItemData copies the offer and redraws
 * the goods and then the price from that copy; a tap hands the same copy, with the button's tag,
 * to the registered callback. The row itself decides nothing about buying.
 */
#include "game/screens/shop/shop_item_button_ui.h"

#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/ui/widget_parts.h"

namespace {

std::string WithCommas(int number) {
  std::string text;
  Util::Int2IncludeCommasString(number, text);
  return text;
}

std::string FormatCount(const char* captionId, int count) {
  return Util::FormatText(ClientDb::GetCaption(captionId), {WithCommas(count)});
}

// Gold is paid for in spirit stones, so its price is worded as a count; the other kind costs money
// and takes the money format.
std::string FormatPrice(ShopType type, int price) {
  return type == ShopType::kGold ? FormatCount("shop_item_count_form", price) : Util::GetPriceString(price);
}

}  // namespace

void ShopItemButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn_conn", button_);
  layout.Bind("goods_image_conn", goods_);
  layout.Bind("goods_label_conn", amount_);
  layout.Bind("label_goods_bonus", bonus_);
  layout.Bind("sell_gold_price_pos", goldPlace_);
  layout.Bind("sell_stone_price_pos", spiritStonePlace_);
  layout.Bind("price_label_conn", price_);
  layout.Bind("on_sale_wrapper", sale_);
  layout.Bind("on_sale_price_label", salePrice_);
  layout.Bind("discount_rate_label", discountRate_);
  layout.Handle("SelfBtnSelector", this, &ShopItemButtonUi::SelfBtnSelector);
}

void ShopItemButtonUi::SetShopItemData(const ShopItemData& item) {
  item_ = item;
  ShowGoods();
  ShowPrice();
}

void ShopItemButtonUi::ShowGoods() {
  const bool isGold = item_.type == ShopType::kGold;
  Util::ChangeControlButtonSprite(button_.get(), isGold ? "Graphics/Lobby/UI/Image/Store/store_gold_bg.png"
                                                        : "Graphics/Lobby/UI/Image/Store/store_stone_bg.png");
  ShowPicture(goods_, item_.image);
  goldPlace_->SetVisible(isGold);
  // One amount label serves both kinds by moving to the place of its kind; of spiritStonePlace_
  // only the position is used.
  amount_->SetPosition((isGold ? goldPlace_ : spiritStonePlace_)->GetPosition());
  // The amount of spirit stones includes the bonus: 110 with a bonus of 10 reads as 100 here and
  // 10 in the bonus label.
  amount_->SetCaption(isGold ? WithCommas(item_.amount)
                             : FormatCount("shop_item_count_form", item_.amount - item_.bonus));
  bonus_->SetVisible(!isGold && item_.bonus > 0);
  bonus_->SetCaption(FormatCount("shop_item_bonus_count_form", item_.bonus));
}

void ShopItemButtonUi::ShowPrice() {
  price_->SetCaption(FormatPrice(item_.type, item_.price));
  sale_->SetVisible(item_.isOnSale);
  salePrice_->SetCaption(FormatPrice(item_.type, item_.salePrice));
  discountRate_->SetVisible(item_.price > 0);
  // Without a price there is no rate, and the division below would be by zero.
  if (item_.price <= 0) return;
  const float share = static_cast<float>(item_.salePrice) / static_cast<float>(item_.price);
  // Adding 0.5 before the cast rounds to the nearest percent: 30 lowered to 10 is 66.7 off and
  // reads -67%.
  discountRate_->SetCaption(Util::FormatText("-%d%%", {static_cast<int>((1 - share) * 100 + 0.5f)}));
}

void ShopItemButtonUi::SelfBtnSelector() {
  const Callback callback = callback_;  // it may be replaced while it runs
  if (callback) callback(GetTag(), item_);
}

void ShopItemButtonUi::SetTouchEnabled(bool enabled) {
  Layer::SetTouchEnabled(enabled);
  if (button_) button_->SetTouchEnabled(enabled);  // none while the layout is being read
}
