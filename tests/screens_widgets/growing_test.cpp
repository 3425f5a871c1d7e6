/*
 * Tests how cards grow by feeding and by promotion, with the pages and with the cost rules behind
 * them. The helpers write card and balance rows through Sync, and the pages are then driven by
 * commands and buttons. Order matters: rows come before the command that shows them, and cards
 * before the slots and LoadDeck. After money has changed on an open page, kCardPromoted is posted
 * before the button is checked again.
 */
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/screens/collection/card_promotion_page_ui.h"
#include "game/screens/collection/promotion_cost.h"
#include "game/screens/collection/spirit_reinforcement_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

using enum UiCommandType;

constexpr int kEmber = 1, kKit = 2, kDewdrop = 8, kTwinkle = 14, kSteamy = 30;

// Cards grow: they eat, and equal ones become one.
class GrowingTest : public WidgetStage {
 protected:
  static std::string Row(const std::string& table, const std::string& rows) {
    return "[{'st':{'tn':'" + table + "','ra':{" + rows + "}}}]";
  }
  // With this many copies at the grades 1 to 4.
  void GiveCard(int cardNo, int experience, std::array<int, 4> copies) {
    // The card number serves as row number too, so giving the same card again replaces its row. An
    // array given as {1, 0, 0} has a zero for grade 4.
    std::string row = "'" + std::to_string(cardNo) + "':[" + std::to_string(cardNo) + "," +
                      std::to_string(cardNo) + ",1," + std::to_string(experience);
    for (int count : copies) row += "," + std::to_string(count);
    Sync(Row("tbl_card", row + ",0,0,0,0,0,0,0]"));
  }
  void GiveMoney(int gold, int stones) {
    Sync(Row("tbl_balance",
             "'1':[" + std::to_string(gold) + "," + std::to_string(stones) + ",0,0,0,0,0,0,0,0,0]"));
  }
  void Press(engine::Node* page, const std::string& name) {
    auto* button = Find<engine::ControlButton>(page, name);
    // A missing or disabled button is passed over in silence, so the check after a press has to
    // show whether it worked.
    if (button && button->IsTouchEnabled()) button->SendControlEvent(engine::kTouchUpInside);
  }
};

}  // namespace

TEST_F(GrowingTest, TheFeedingPopupTellsWhatAMealCosts) {
  LobbyContext::SetItemShopPlaceIdxPairsMap({{5, 1}, {6, 2}, {7, 7}});
  auto popup = Open<SpiritReinforcementUi>("1_67/feeding.ccbi", {0, 0});
  // The row and the command get the same experience, so the popup and the player data agree.
  const auto show = [&](int experience) {
    GiveCard(kEmber, experience, {1, 0, 0});
    PostUiCommand(kShowCardReinforcement, kEmber, 1, experience);
  };
  const auto press = [&](const std::string& name) { Press(popup.get(), name); };
  CommandDiary boxes({kShowTwoButtonMessageBox});

  GiveMoney(2100, 0);
  show(0);
  EXPECT_EQ(GetText(popup.get(), "gold_label"), "400");
  press("use_tens_check_btn_conn");
  // 2000 is five times 400 and within the 2100 gold given above; a sixth meal would need 2400.
  EXPECT_EQ(GetText(popup.get(), "gold_label"), "2000");
  Press(FindNode(popup.get(), "item_btn_2"), "self_btn_conn");
  EXPECT_FALSE(IsShown(popup.get(), "use_tens_label_conn"));
  press("use_btn_conn");  // no spirit stones
  // TakeTypes also empties the diary, which the count of one near the end of this test relies on.
  EXPECT_EQ(boxes.TakeTypes().size(), 1u);

  // A level that crystals can't raise any more.
  const auto fill = [](int level) { return ClientDb::GetDBAttribute("card_level", level, "exp").ToInt(); };
  const SharedConfig& config = SharedConfig::Get();
  show(fill(config.crystal_valid_level_max));
  EXPECT_EQ(GetText(popup.get(), "reinforcement_content_label_conn"),
            ClientDb::GetCaption("spirit_reinforcement_desc_4"));
  EXPECT_FALSE(FindNode(popup.get(), "use_btn_conn")->IsTouchEnabled());

  // The last stone is larger than what the card can take.
  GiveMoney(0, 100);
  show(fill(config.card_level_cap) - 10);
  // The player has 100 stones and the price is 30, so the box that follows can't be about missing
  // stones.
  EXPECT_EQ(GetText(popup.get(), "stone_label_for_philosopher"), "30");
  press("use_btn_conn");
  ASSERT_EQ(boxes.commands.size(), 1u);
  boxes.commands[0].Payload().Rewind();
  EXPECT_EQ(boxes.commands[0].Payload().Take<std::string>(), ClientDb::GetCaption("over_reinforce_title"));
}

TEST_F(GrowingTest, APromotionLeavesThePlayerADeck) {
  // A deck may cost 12 and costs 12. The two Embers become one that costs one more.
  Sync(Row("tbl_play_info", "'1':[1,0,0,0,1,0,false,false,false,0]"));
  GiveCard(kEmber, 0, {2, 0, 0});
  GiveCard(kDewdrop, 0, {0, 0, 0, 1});
  GiveCard(kTwinkle, 0, {1, 0, 0});
  // After the row number come pairs of card row and grade: Ember at 1, Dewdrop at 4, Twinkle at 1.
  Sync(Row("tbl_card_slot", "'1':[1,1,8,4,14,1]"));
  Me().LoadDeck();
  ASSERT_EQ(Me().GetEquippedCost(), 12);
  // The reference is used across the GiveCard calls below, so it relies on a sync keeping this
  // card's object in place.
  const CardData& ember = *Me().FindCardData(kEmber);
  EXPECT_TRUE(IsDeckTooExpensiveAfterPromotion(ember, 1));
  EXPECT_FALSE(IsEnoughCostAfterPromotion(ember, 1));

  // Whoever has two places in a deck still stands in one.
  GiveCard(kSteamy, 0, {1, 0, 0});
  // Steamy takes the place of Ember in the cheapest set, yet even this set is too expensive once
  // the promotion is paid for.
  EXPECT_EQ(FindMinimumCostCardSet(ember).GetTotalCost(),
            Util::GetCardCost(kSteamy, 1) + Util::GetCardCost(kDewdrop, 4) + Util::GetCardCost(kTwinkle, 1));
  EXPECT_FALSE(IsEnoughCostAfterPromotion(ember, 1));
  // A card row with no copies can't fill a place, so nothing changes until Kit has one.
  GiveCard(kKit, 0, {0, 0, 0});  // spent
  EXPECT_FALSE(IsEnoughCostAfterPromotion(ember, 1));
  GiveCard(kKit, 0, {1, 0, 0});
  EXPECT_TRUE(IsEnoughCostAfterPromotion(ember, 1));
  // With a third one the deck keeps its own.
  GiveCard(kEmber, 0, {3, 0, 0});
  // Two of the three copies are used up and one stays at grade 1, so the deck needn't take the
  // dearer card.
  EXPECT_FALSE(IsDeckTooExpensiveAfterPromotion(ember, 1));
}

TEST_F(GrowingTest, ThePromotionPageShowsTheStep) {
  auto page = Open<CardPromotionPageUi>("1_67/promotion.ccbi", {0, 0});
  GiveCard(kEmber, 0, {2, 1, 0});
  GiveMoney(1000, 0);
  page->Show();
  PostUiCommand(kShowCardPromotion, std::string("ember"));
  // The button can be hidden or merely disabled, and either means that no promotion is possible.
  const auto canPromote = [&] {
    return IsShown(page.get(), "do_promotion_btn_conn") &&
           FindNode(page.get(), "do_promotion_btn_conn")->IsTouchEnabled();
  };
  EXPECT_EQ(GetText(page.get(), "grade_1_need_card_label_conn"), "2/2");
  // Grade 5 has no step above it, so its label is a bare count without a needed number.
  EXPECT_EQ(GetText(page.get(), "grade_5_need_card_label_conn"), "0");
  PostUiCommand(kCardPromoted);
  EXPECT_FALSE(canPromote()) << "no grade is chosen";

  Press(FindNode(page.get(), "card_btn1_conn"), "self_btn_conn");
  EXPECT_TRUE(canPromote());
  EXPECT_EQ(GetText(page.get(), "after_cost_label_conn"), "4");
  // The mark is moved in the node tree to the effect that grade 2 unlocks, so a shared parent
  // proves its place.
  EXPECT_EQ(FindNode(page.get(), "unlock_mark_seq_node")->GetParent(),
            FindNode(page.get(), "sub_effect_g2_lock_mark_image_conn")->GetParent());
  GiveMoney(499, 0);
  PostUiCommand(kCardPromoted);
  EXPECT_FALSE(canPromote());
  // Grade 2 has a single copy, and the gold is still 499.
  page->SelectGrade(2);
  EXPECT_FALSE(canPromote());
  page->SelectGrade(5);
  EXPECT_FALSE(IsShown(page.get(), "node_need_gold"));
  EXPECT_TRUE(IsShown(page.get(), "label_max_grade_desc"));
}
