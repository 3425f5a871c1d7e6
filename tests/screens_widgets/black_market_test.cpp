/*
 * Checks the black market against a fixed clock: its countdown, its prices and the message box
 * that answers a press. The fixture gives the player stones, runes and market rows; OpenMarket
 * then chooses timer and kind by command, and the diary collects the message boxes that follow.
 * Which box comes is the result: a question when the purchase is possible, a single button when it
 * is refused.
 */
#include "engine/base/clock.h"
#include "game/screens/shop/black_market_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

using enum UiCommandType;

constexpr int kNow = 1750000000;

// A player with 45 spirit stones and 100 bronze runes of bosses. Everything is open for 61 seconds.
class BlackMarketTest : public WidgetStage {
 protected:
  BlackMarketTest() {
    engine::SetWallClock(kNow);
    // The offers end 61 seconds from now, just over a minute, so the countdown must show both
    // minutes and seconds: "1:01".
    const std::string end = std::to_string(kNow + 61);
    // Seven costs 5 of the runes, one costs 8 of a kind that he lacks.
    Sync(
        "[{'st':{'tn':'tbl_balance','ra':{'1':[0,45,0,0,0,0,0,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_rune','ra':{'1':[0,0,100,0,0,0]}}},"
        "{'st':{'tn':'tbl_advice','ra':{'1':[1," +
        end +
        ",2]}}},"
        "{'st':{'tn':'tbl_bm_special','ra':{'1':[7,1,1,2,0,0,0,0,0,0,0,0,1,1,1," +
        end +
        ",0]}}},"
        "{'st':{'tn':'tbl_bm_magicstone','ra':{'1':[1,0,1,4,2,2,3,2,1,1,1," +
        end + "]}}}]");
  }

  // The command picks what the page shows, and can be sent again to change to another kind on the
  // same page.
  void OpenMarket(BlackMarketTimer timer, BlackMarketKind kind) {
    PostUiCommand(kOpenBlackMarket, timer, kind);
    market_->Show();
  }
  void Press(engine::Node* root, const std::string& name) {
    auto* button = Find<engine::ControlButton>(root, name);
    ASSERT_TRUE(button);
    // A button that is switched off is passed over, as a finger would have no effect on it. A
    // missing one ends only this helper, not the test.
    if (button->IsTouchEnabled()) button->SendControlEvent(engine::kTouchUpInside);
  }

  // Members are built before the constructor's body, so the page is loaded before the clock and
  // the rows are set. It gets to see them through OpenMarket. The diary comes after it and hears
  // nothing of the loading.
  Ref<BlackMarketUi> market_ = Open<BlackMarketUi>("1_67/black_market.ccbi", {0, 0});
  CommandDiary diary_{
      {kShowOneButtonMessageBox, kShowTwoButtonMessageBox, kShowBlackMarketSpecialItemMessageBox}};
};

}  // namespace

TEST_F(BlackMarketTest, SellsForWhatThePlayerHasUntilItCloses) {
  OpenMarket(BlackMarketTimer::kOffer, BlackMarketKind::kSpecial);
  EXPECT_EQ(GetText(market_.get(), "label_item_discount_purchase_time"), "1:01 left");
  // Only two things are on sale, so the third place stays hidden.
  EXPECT_FALSE(IsShown(market_.get(), "item_discount_purchase_slot_3"));
  engine::Node* first = FindNode(market_.get(), "item_discount_purchase_slot_1");
  Press(first, "btn_item");
  Press(FindNode(market_.get(), "item_discount_purchase_slot_2"), "btn_item");
  // The first costs 5 of the 100 runes and leads to the question; the second needs runes the
  // player lacks and is refused at once.
  EXPECT_THAT(diary_.TakeTypes(),
              ElementsAre(kShowBlackMarketSpecialItemMessageBox, kShowOneButtonMessageBox));

  // The very second of the end already counts as closed.
  engine::SetWallClock(kNow + 61);
  Step();
  EXPECT_EQ(GetText(market_.get(), "label_item_discount_purchase_time"), "0:00 left");
  Press(first, "btn_item");
  // Time can run out while the box is open, so the answer is checked against the clock as well as
  // the press: two refusals in all.
  PostUiCommand(kBuyBlackMarketSpecialItem);  // the question was still open
  ASSERT_EQ(diary_.commands.size(), 2u);
  EXPECT_EQ(diary_.commands[0].Payload().Take<std::string>(), "Closed");
}

TEST_F(BlackMarketTest, SummonsByElementAndFromItsTables) {
  OpenMarket(BlackMarketTimer::kAdvice, BlackMarketKind::kNormal);
  const std::string price = GetText(market_.get(), "fire_spirit_info_label_conn");
  EXPECT_EQ(price, GetText(market_.get(), "light_spirit_info_label_conn"));
  Save("market_elements");
  // The 45 stones are enough to be asked, so a box with two buttons comes up.
  Press(market_.get(), "water_spirit_summon_btn");
  EXPECT_THAT(diary_.TakeTypes(), ElementsAre(kShowTwoButtonMessageBox));

  // Whose draws are used up is told so at the door.
  OpenMarket(BlackMarketTimer::kOffer, BlackMarketKind::kMagicStone);
  // No button was pressed: opening this kind is enough for the message. The earlier box was
  // already taken out of the diary.
  EXPECT_THAT(diary_.TakeTypes(), ElementsAre(kShowOneButtonMessageBox));
  EXPECT_FALSE(IsShown(market_.get(), "node_fixed_magic_stone_summon_reset_wrapper"));
  // The summons by element, shown a moment ago, must make way when the kind changes.
  EXPECT_FALSE(IsShown(market_.get(), "attribute_summons_offset"));
}
