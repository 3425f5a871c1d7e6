/*
 * Drives the card information page through posted commands and button events, and reads the
 * outcome back from named nodes. The fixture syncs the user tables and loads the deck before it
 * opens the page; a test then posts a show command, presses buttons and checks texts, pictures and
 * visibility. The last test also records the command that the page sends back when it is left.
 */
#include "game/data/user_data.h"
#include "game/screens/collection/card_info_page_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

using enum UiCommandType;

// The player has Ember at the grades 1 and 3 and flies with the third.
class CardInfoPageTest : public WidgetStage {
 protected:
  CardInfoPageTest() {
    // The fifth to ninth values of the card row count the copies at the grades 1 to 5. Here they
    // are 2, 0, 1, 0, 0, so grade 3 reads "1" and grade 2 reads "0".
    Sync(
        "[{'st':{'tn':'tbl_card','ra':{'1':[1,1,5,110,2,0,1,0,0,5,5,0,4,0,0]}}},"
        "{'st':{'tn':'tbl_card_slot','ra':{'1':[1,3,0,0,0,0]}}}]");
    // The deck is taken from the synced slot row, so this has to follow Sync.
    Me().LoadDeck();
    page_ = Open<CardInfoPageUi>("1_67/card_info.ccbi", {0, 0});
  }

  void ShowOwn(const std::string& card, CardGrade grade, CardInfoViewType view = CardInfoViewType::kOwnCard,
               bool preview = false) {
    // The sixth argument is the command that the page posts when it is left, which the last test
    // listens for.
    PostUiCommand(kShowOwnCardInfo, view, card, grade, 0, kRewardTileTurned, preview);
  }
  bool Shows(const std::string& name) { return IsShown(page_.get(), name); }
  std::string Read(const std::string& name) { return GetText(page_.get(), name); }
  void Press(const std::string& name) {
    Find<engine::ControlButton>(page_.get(), name)->SendControlEvent(engine::kTouchUpInside);
  }

  Ref<CardInfoPageUi> page_;
};

}  // namespace

TEST_F(CardInfoPageTest, TellsAllAboutAnOwnSpirit) {
  ShowOwn("ember", 3);
  EXPECT_EQ(Read("title_and_desc_label_conn"), "Ember");
  EXPECT_EQ(Read("card_level_label_conn"), "4/54");
  EXPECT_EQ(Read("card_count_label_conn"), "1");
  EXPECT_EQ(GetPicture(page_.get(), "pure_image_conn"), "ember_2.png");
  EXPECT_TRUE(Shows("equip_mark_image3_conn"));
  EXPECT_TRUE(Shows("sub_effect_g3_enable_mark_image_conn"));
  EXPECT_TRUE(Shows("sub_effect_g4_lock_mark_image_conn"));

  // Grade 2 has never been his.
  Press("grade_btn2_conn");
  EXPECT_EQ(GetPicture(page_.get(), "pure_image_conn"), "question_image.jpg");
  EXPECT_EQ(Read("card_count_label_conn"), "0");
  EXPECT_FALSE(Shows("grade_image2_conn"));

  // The picture grows once the page has come to rest.
  Press("card_image_btn_conn");
  EXPECT_FALSE(Shows("show_detail_info_btn_conn"));
  Step(20);
  Press("card_image_btn_conn");
  EXPECT_TRUE(Shows("show_detail_info_btn_conn"));
}

TEST_F(CardInfoPageTest, ShowsWhomThePlayerHasNotMetAndWhomHisFriendHas) {
  ShowOwn("dewdrop", 2, CardInfoViewType::kCombinationCondition);
  EXPECT_EQ(Read("dont_have_card_label_conn"), "Not found yet.\nAny summon may bring it.");
  EXPECT_EQ(Read("card_level_label_conn"), "1/50");
  EXPECT_FALSE(Shows("reinforce_label_conn"));
  EXPECT_TRUE(Shows("grade_btn1_conn"));
  Step(20);
  Save("card_info_unknown");

  // The 110 is also what the player's own row holds, and both read level 4. The friend's label has
  // no limit after it.
  PostUiCommand(kShowOtherPlayerCardInfo, std::string("friend"), std::string("ember"), 1, 110, kCloseOnly,
                false);
  EXPECT_EQ(Read("card_level_label_conn"), "4");
  for (const char* own : {"dont_have_card_label_conn", "grade_btn1_conn", "card_info_reinforcement_btn",
                          "card_count_label_conn"}) {
    EXPECT_FALSE(Shows(own)) << own;
  }
  Step(20);
  Save("card_info_friend");
}

TEST_F(CardInfoPageTest, TellsWhoeverAskedThatItIsLeft) {
  CommandDiary replies({kRewardTileTurned});
  ShowOwn("ember", 1);
  Press("bg_button_conn");
  EXPECT_TRUE(replies.commands.empty());
  Press("exit_btn_conn");
  EXPECT_EQ(replies.TakeTypes().size(), 1u);

  // In a preview the exit button is hidden, so the background, which did nothing above, now leaves
  // the page.
  ShowOwn("ember", 1, CardInfoViewType::kOwnCard, true);
  EXPECT_FALSE(Shows("exit_btn_conn"));
  EXPECT_FALSE(Shows("grade_btn1_conn"));
  Press("bg_button_conn");
  EXPECT_EQ(replies.TakeTypes().size(), 1u);
}
