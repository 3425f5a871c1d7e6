/*
 * Opens a shop row from its layout, feeds it items and compares the texts a player would see, then
 * taps its button and checks what the callback is given.
 */
#include "game/screens/shop/shop_item_button_ui.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

class ShopRowTest : public WidgetStage {
 protected:
  // What one reads on the row: amount, bonus, price, sale price and rate; "" for what is hidden.
  std::vector<std::string> Read(const ShopItemData& item) {
    // The same row takes one item after another, so a label shown for one has to be hidden again
    // for the next.
    row->SetShopItemData(item);
    std::vector<std::string> texts;
    for (const char* label : {"goods_label_conn", "label_goods_bonus", "price_label_conn",
                              "on_sale_price_label", "discount_rate_label"}) {
      texts.push_back(IsShown(row.get(), label) ? GetText(row.get(), label) : "");
    }
    return texts;
  }

  Ref<ShopItemButtonUi> row = Open<ShopItemButtonUi>("Common/shop_item_button.ccbi");
};

}  // namespace

TEST_F(ShopRowTest, ReadsAsItIsSold) {
  using enum ShopType;
  // The amount includes the bonus: 1100 with a bonus of 100 reads as 1,000 and +100.
  EXPECT_THAT(Read({.type = kSpirit, .amount = 1100, .bonus = 100, .price = 5}),
              ElementsAre("1,000", "+100", "4.99$", "", ""));
  // 3 instead of 5 saves 2 of 5, hence -40%.
  EXPECT_THAT(Read({.type = kSpirit, .amount = 10, .price = 5, .salePrice = 3, .isOnSale = true}),
              ElementsAre("10", "", "4.99$", "2.99$", "-40%"));
  // Gold is paid with spirit stones, also on sale.
  EXPECT_THAT(Read({.type = kGold, .amount = 12000, .price = 1050, .salePrice = 735, .isOnSale = true}),
              ElementsAre("12,000", "", "1,050", "735", "-30%"));
  // A price of 0 gives nothing to reckon a rate from, so the rate stays hidden.
  EXPECT_THAT(Read({.type = kGold, .amount = 1, .isOnSale = true}), ElementsAre("1", "", "0", "0", ""));
}

TEST_F(ShopRowTest, ReportsATapWithItsPlaceAndOffer) {
  row->SetTag(4);
  row->SetShopItemData({.itemNo = 7, .amount = 10, .price = 5});
  auto* button = Find<engine::ControlButton>(row.get(), "self_btn_conn");
  button->SendControlEvent(engine::kTouchUpInside);  // nobody listens yet
  std::string heard;
  row->SetCallbackFunc([&](int tag, const ShopItemData& item) {
    heard = std::to_string(tag) + " sells " + std::to_string(item.itemNo);
    // The callback removes itself while it is still running, and the row has to bear that.
    row->SetCallbackFunc(nullptr);
  });
  button->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(heard, "4 sells 7");
}
