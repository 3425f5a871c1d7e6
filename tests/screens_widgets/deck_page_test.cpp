/*
 * Checks the page on which the player builds a deck of three spirits, one for each element, within
 * a cost limit. The fixture syncs the rank, the spirits and the saved deck, then opens the page. A
 * press on a spirit leads to the choice of a grade, for a spirit of two elements by way of the
 * choice of a place, and the outcome is read from the deck in the user data. The tests also change
 * that deck directly and call LoadDeck to return to the saved one.
 */
#include "game/data/user_data.h"
#include "game/screens/collection/card_page_select_ui.h"
#include "game/screens/collection/recommended_deck.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

using enum UiCommandType;
using enum CardType;

constexpr int kEmber = 1, kDewdrop = 8, kTwinkle = 14, kSteamy = 30;  // Steamy is of fire and water

// A player of rank 1, whose deck may cost 12.
class DeckPageTest : public WidgetStage {
 protected:
  DeckPageTest() {
    // The slot row holds pairs of a card row and a grade: the rows 1, 2 and 3, each at grade 1.
    // Ember's counts are 1, 1, 0, 1, 1, so only grade 3 is missing. Steamy is owned but not in the
    // deck.
    Sync(
        "[{'st':{'tn':'tbl_play_info','ra':{'1':[1,0,0,0,1,0,false,false,false,0]}}},"
        "{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,1,1,0,1,1,27,27,0,0,0,0],"
        "'2':[2,8,1,0,1,0,0,0,0,1,1,0,0,0,0],'3':[3,14,1,0,1,0,0,0,0,1,1,0,0,0,0],"
        "'4':[4,30,1,0,1,0,0,0,0,1,1,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_card_slot','ra':{'1':[1,1,2,1,3,1]}}}]");
    Me().LoadDeck();
    page_ = Open<CardPageSelectUi>("1_67/deck.ccbi", {0, 0});
    page_->Show();
  }

  void Press(const std::string& name) { PressButton(Find<engine::ControlButton>(page_.get(), name)); }
  void PressTile(engine::Node* tile) { PressButton(Find<engine::ControlButton>(tile, "self_btn_conn")); }
  void PressSpirit(const std::string& id) {
    for (const auto& tile : page_->GetInventory().GetTiles()) {
      if (tile->GetCardId() == id) return PressTile(tile.get());
    }
    // Reached only if no tile matched. It marks the test as failed but leaves this helper alone,
    // and the test runs on.
    FAIL() << id;
  }
  void PressPlace(const char* element) {
    PressButton(Find<engine::ControlButton>(FindNode(page_.get(), std::string(element) + "_card_btn_conn"),
                                            "bg_button_conn"));
  }
  static void PressButton(engine::ControlButton* button) {
    // The failed check returns from the helper, so a missing button is never used.
    ASSERT_TRUE(button);
    button->SendControlEvent(engine::kTouchDown);
    button->SendControlEvent(engine::kTouchUpInside);
  }
  bool IsChoosingGrade() { return IsShown(page_.get(), "card_select_layer_conn"); }

  Ref<CardPageSelectUi> page_;
};

}  // namespace

TEST_F(DeckPageTest, OffersTheGradesForWhichTheDeckCanPay) {
  CommandDiary guide({kShowGuidePopup});
  PressSpirit("ember");
  // The choice has to be open before its grade tiles are pressed.
  ASSERT_TRUE(IsChoosingGrade());
  // The others take 6: grade 4 costs the other 6, grade 5 costs 8.
  PressTile(FindNode(page_.get(), "card_select_btn_5_conn"));
  EXPECT_EQ(guide.commands.size(), 1u);
  EXPECT_TRUE(IsShown(page_.get(), "card_select_cost_lack_image5"));
  EXPECT_FALSE(IsShown(page_.get(), "card_select_cost_3_conn"));  // he has none
  PressTile(FindNode(page_.get(), "card_select_btn_4_conn"));
  EXPECT_EQ(Me().GetCardGradeFromDeck(kFire), 4);
  EXPECT_FALSE(IsChoosingGrade());
  // 6 for the others and 6 for grade 4 fill the limit exactly, which is still allowed. Grade 5
  // would make 14.
  EXPECT_EQ(GetText(page_.get(), "total_cost_label_conn"), "12 / 12");
}

TEST_F(DeckPageTest, ASpiritOfTwoElementsStandsInOnePlace) {
  PressSpirit("steamy");
  // Button 2 stands for water. Steamy takes the place of Dewdrop there, at grade 1, the only one
  // owned.
  Press("property_select_btn_2_conn");
  PressTile(FindNode(page_.get(), "card_select_btn_1_conn"));
  EXPECT_EQ(Me().GetCardNoFromDeck(kWater), kSteamy);

  // The place that it has is the only one it can have.
  PressSpirit("steamy");
  Press("property_select_btn_1_conn");
  EXPECT_FALSE(IsChoosingGrade());
  Press("property_select_btn_2_conn");
  EXPECT_TRUE(IsChoosingGrade());
  Press("card_select_close_btn_conn");

  // With the fire place chosen, neither spirit leads to a choice: Steamy already stands in the
  // water place, and Dewdrop is not of fire.
  PressPlace("fire");
  PressSpirit("steamy");
  PressSpirit("dewdrop");
  EXPECT_FALSE(IsChoosingGrade());
  // The first tile is no spirit but clears the chosen place, which then reads -1.
  PressTile(page_->GetInventory().GetTiles()[0].get());  // nobody
  EXPECT_EQ(Me().GetCardNoFromDeck(kFire), -1);
}

TEST_F(DeckPageTest, IsLeftWithAWholeDeckOnly) {
  CommandDiary boxes({kShowOneButtonMessageBox, kDeckSaved});
  // An empty deck keeps the player on the page, with a message.
  Press("reset_btn_conn");
  EXPECT_FALSE(page_->TryHide());
  Me().LoadDeck();
  // Grade 5 costs 8, and with 6 for the others that makes 14 of 12. The deck is whole but too
  // dear, so the page stays as well.
  Me().SetCardGradeToDeck(kFire, 5);
  EXPECT_FALSE(page_->TryHide());
  EXPECT_THAT(boxes.TakeTypes(), ElementsAre(kShowOneButtonMessageBox, kShowOneButtonMessageBox));
  // Nobody asked to leave when this came.
  PostUiCommand(kDeckSaved);
  EXPECT_TRUE(page_->IsVisible());

  // The deck is again the saved one, so the page closes at once and does not wait for a reply.
  Me().LoadDeck();
  EXPECT_TRUE(page_->TryHide());
  EXPECT_FALSE(page_->IsVisible());
}

TEST_F(DeckPageTest, TakesAdviceThatIsBetter) {
  // Worked out before the press, so that the page's result is held against advice it had no part
  // in.
  const CardSlotData best = *RecommendDeck({});
  Press("all_recommend_btn_conn");
  EXPECT_EQ(GetOwnDeck(), best);
  // A deck is not better than itself, so equal advice does not count as an improvement.
  EXPECT_FALSE(IsBetterThanOwnDeck(best));

  // Without a rank no deck can be paid.
  Sync("[{'st':{'tn':'tbl_play_info','ra':{'1':[0,0,0,0,1,0,false,false,false,0]}}}]");
  // Leaves a deck of one spirit, which would have room for advice. Both buttons must still keep it
  // as it is.
  Press("reset_btn_conn");
  Me().SetCardNoToDeck(kFire, kEmber);
  Me().SetCardGradeToDeck(kFire, 1);
  const CardSlotData before = GetOwnDeck();
  Press("all_recommend_btn_conn");
  Press("partial_recommend_btn_conn");
  EXPECT_EQ(GetOwnDeck(), before);
}
