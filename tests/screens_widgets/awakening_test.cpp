/*
 * Plays the two ways of awakening cards on their page: three equal cards for a known result, or
 * any three for a random one. The fixture syncs a small collection, loads the deck and opens the
 * page. The tests then press tiles by index and read the list back as text, where each name comes
 * with the number of copies still free. Cards in the deck and cards already placed are taken off
 * that number, so the text shows the effect of each press.
 */
#include "game/data/user_data.h"
#include "game/screens/collection/card_awakening_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

namespace {

using enum UiCommandType;

// Of grade 5 the player has three Embers, of whom one flies in the deck, and four Kits; his only Dewdrop
// flies.
class AwakeningTest : public WidgetStage {
 protected:
  AwakeningTest() {
    Sync(
        "[{'st':{'tn':'tbl_play_info','ra':{'1':[30,0,0,0,1,0,false,false,false,0]}}},"
        "{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,0,0,0,0,3,1,1,0,0,0,0],"
        "'2':[2,2,1,0,0,0,0,0,4,1,1,0,0,0,0],'3':[3,8,1,0,0,0,0,0,1,1,1,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_card_slot','ra':{'1':[1,5,3,5,0,0]}}}]");
    // Comes after the sync, since the cards flying in the deck are taken off the free ones: three
    // Embers less one leave 2, and the only Dewdrop leaves none and does not appear in the list.
    Me().LoadDeck();
    page_ = Open<CardAwakeningUi>("1_67/awakening.ccbi", {0, 0});
  }

  void Press(const std::string& name) { PressButton(FindNode(page_.get(), name)); }
  void PressTile(size_t index) { PressButton(FindNode(GetTiles()[index].get(), "self_btn_conn")); }
  // Returns void because ASSERT_TRUE can only leave a void function.
  static void PressButton(engine::Node* node) {
    auto* button = dynamic_cast<engine::ControlButton*>(node);
    ASSERT_TRUE(button);
    // An event sent from code would not ask whether the button can be touched. The check makes a
    // press on a disabled tile do nothing, as it would under a finger.
    if (button->IsTouchEnabled()) button->SendControlEvent(engine::kTouchUpInside);
  }
  const std::vector<Ref<MiddleCardButtonUi>>& GetTiles() {
    auto* view = Find<engine::ScrollView>(page_.get(), "scroll_view_card_list");
    return dynamic_cast<CardAwakeningListUi*>(view->GetContainer())->GetGrid().GetTiles();
  }
  // The free copies of each; in brackets who can't be chosen.
  std::string GetList() {
    std::string list;
    for (const auto& tile : GetTiles()) {
      // This tile takes a card back out and stands first. It is left out of the text but not of
      // the indices, so PressTile(0) means this one, and the first name in the text is tile 1.
      if (tile->IsExceptMode()) continue;
      const std::string entry = tile->GetCardId() + " " + GetText(tile.get(), "label_card_count");
      const bool isFree = FindNode(tile.get(), "self_btn_conn")->IsTouchEnabled();
      list += isFree ? entry + " " : "(" + entry + ") ";
    }
    return list;
  }
  bool CanAwaken(const std::string& tab) {
    return FindNode(page_.get(), "btn_" + tab + "_card_awakening")->IsTouchEnabled();
  }

  Ref<CardAwakeningUi> page_;
};

}  // namespace

// A single press places all three copies, so Ember with 2 is out of reach from the start. Taking
// three Kits leaves 1, too few for another try, and Kit goes into brackets as well. Tile 0 gives
// all three back.
TEST_F(AwakeningTest, ThreeEqualOnesWakeTheirOwnKind) {
  page_->Show();
  EXPECT_EQ(GetList(), "(ember 2) kit 4 ");
  // Ember is disabled, so this press must change nothing.
  PressTile(1);
  EXPECT_FALSE(CanAwaken("fixed"));
  PressTile(2);
  EXPECT_TRUE(CanAwaken("fixed"));
  EXPECT_EQ(GetList(), "(ember 2) (kit 1) ");
  EXPECT_FALSE(IsShown(page_.get(), "node_guide_in_fixed_awakening"));
  EXPECT_EQ(Find<MiddleCardButtonUi>(page_.get(), "icon_awakening_result_in_fixed_awakening")->GetCardGrade(),
            6);
  PressTile(0);
  EXPECT_FALSE(CanAwaken("fixed"));
  EXPECT_EQ(GetList(), "(ember 2) kit 4 ");

  Press("btn_sort_by_property");
  EXPECT_EQ(GetList(), "(ember 2) kit 4 ");
  // After this press the larger number comes first, and the button for the other direction takes
  // its place.
  Press("btn_sort_by_count_ascending_order");
  EXPECT_EQ(GetList(), "kit 4 (ember 2) ");
  EXPECT_TRUE(IsShown(page_.get(), "btn_sort_by_count_descending_order"));
}

// Here one copy fills one place, so Ember with 2 can be chosen. Two Embers and a Kit fill the
// three places.
TEST_F(AwakeningTest, AnyThreeWakeSomebody) {
  // Posted before the page is shown, to have it open on the random tab.
  PostUiCommand(kSetCardAwakeningTab, CardAwakeningType::kRandom);
  page_->Show();
  EXPECT_EQ(GetList(), "ember 2 kit 4 ");
  PressTile(1);
  PressTile(1);
  EXPECT_EQ(GetList(), "(ember 0) kit 4 ");
  EXPECT_FALSE(CanAwaken("random"));
  PressTile(2);
  EXPECT_TRUE(CanAwaken("random"));
  EXPECT_TRUE(IsShown(page_.get(), "node_awakening_result_in_random_awakening"));

  // The last place stays chosen: nobody else comes into another one.
  PressButton(FindNode(FindNode(page_.get(), "btn_card_in_random_awakening_1"), "self_btn_conn"));
  // The Kit replaces the Ember in the chosen place: one Ember is free again, and two of the four
  // Kits are in use.
  PressTile(2);
  EXPECT_EQ(GetList(), "ember 1 kit 2 ");
  // Empties the chosen place only. The other two keep their cards, but two are not enough to
  // awaken.
  PressTile(0);
  EXPECT_FALSE(CanAwaken("random"));
  EXPECT_TRUE(IsShown(FindNode(page_.get(), "card_choice_1"), "sprite_empty"));

  // Whoever comes back finds the same tab, and empty places.
  page_->Hide();
  page_->Show();
  EXPECT_TRUE(IsShown(page_.get(), "node_guide_in_random_awakening"));
  EXPECT_EQ(GetList(), "ember 2 kit 4 ");
}
