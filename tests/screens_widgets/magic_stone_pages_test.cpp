/*
 * Tests the pages for magic stones: the list with its sale tab, equipping, the information popup,
 * synthesis and the book. The fixture syncs three cards and six stones, and a test may overwrite
 * stones by number with SyncStones while the other rows stay. Pages are driven with commands and
 * button events, and their results are read from labels, from the order of the tiles, and from the
 * payloads that a CommandDiary keeps.
 */
#include "engine/base/log.h"
#include "game/data/shared_config.h"
#include "game/screens/collection/illustrated_magic_stone_book_ui.h"
#include "game/screens/collection/magic_stone_detail_info_ui.h"
#include "game/screens/collection/magic_stone_equip_ui.h"
#include "game/screens/collection/magic_stone_inventory_ui.h"
#include "game/screens/collection/magic_stone_synthesis_msg_box_ui.h"
#include "game/screens/collection/magic_stone_synthesis_ui.h"
#include "game/screens/collection/popup_magic_stone_info_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

using enum UiCommandType;
using Mode = PopupMagicStoneInfoMode;

// Ember wears nothing, Dewdrop wears stone 5, Twinkle has no stone of her kind. Stone 2 is wished for.
class MagicStonePagesTest : public WidgetStage {
 protected:
  MagicStonePagesTest() {
    Sync(
        "[{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,3,0,0,0,0,1,1,0,0,0,0],"
        "'2':[2,8,1,0,2,0,0,0,0,1,1,0,0,5,0],'3':[3,14,1,0,1,0,0,0,0,1,1,0,0,0,0]}}}]");
    // The values are number, kind, rank, attached and mark. Kind 1 fits Ember and kind 8 Dewdrop;
    // stone 5 is attached, and stone 2 carries the mark of a wish.
    SyncStones({{1, 1, 1}, {2, 1, 2, 0, 1}, {3, 1, 4}, {4, 8, 4}, {5, 8, 1, 1}, {6, 2, 1}});
  }

  struct Stone {
    // Rank 1 is the lowest used here and is what the synthesis page calls kB; rank 4 is the
    // highest. Brace lists rely on this field order.
    int no, kind, rank, attached = 0, mark = 0;
  };
  void SyncStones(const std::vector<Stone>& stones) {
    std::string rows;
    for (const Stone& stone : stones) {
      const std::string no = std::to_string(stone.no);
      // The fixed values between rank and attached are the same for all stones, so kind, rank,
      // attached and mark alone can make a difference in a test.
      rows += (rows.empty() ? "'" : ",'") + no + "':[" + no + "," + std::to_string(stone.kind) + "," +
              std::to_string(stone.rank) + ",1,0,0,45,0,0,111,0,0," + std::to_string(stone.attached) + "," +
              std::to_string(stone.mark) + "]";
    }
    Sync("[{'st':{'tn':'tbl_magicstone','ra':{" + rows + "}}}]");
  }

  template <class Tile>
  static std::vector<Tile*> FindTiles(engine::Node* root) {
    // Walks the tree depth first, a tile before what lies inside it. The result has the order of
    // the children and not that of their positions on the screen.
    std::vector<Tile*> tiles;
    for (const auto& child : root->GetChildren()) {
      if (auto* tile = dynamic_cast<Tile*>(child.get())) tiles.push_back(tile);
      for (Tile* tile : FindTiles<Tile>(child.get())) tiles.push_back(tile);
    }
    return tiles;
  }
  static std::vector<MagicStoneIconUi*> GetStones(engine::Node* page, const char* view) {
    return FindTiles<MagicStoneIconUi>(Find<engine::ScrollView>(page, view)->GetContainer());
  }
  static std::vector<int> GetNumbers(const std::vector<MagicStoneIconUi*>& icons) {
    std::vector<int> numbers;
    for (const auto* icon : icons) numbers.push_back(icon->GetMagicStoneServerNo());
    return numbers;
  }
  static void Press(engine::Node* root, const std::string& name = "self_btn") {
    auto* button = Find<engine::ControlButton>(root, name);
    ASSERT_TRUE(button) << name;
    // The event is sent without asking whether the button is enabled, so tests that care check
    // IsTouchEnabled themselves.
    button->SendControlEvent(engine::kTouchUpInside);
  }
};

}  // namespace

TEST_F(MagicStonePagesTest, TicksWhatIsSold) {
  const auto page = Open<MagicStoneInventoryUi>("1_67/stone_list.ccbi", {0, 0});
  page->Show();
  // Sorted by kind, and within a kind by falling rank: 3, 2, 1 are of kind 1 with ranks 4, 2, 1,
  // then 6 of kind 2, then 4 and 5 of kind 8.
  EXPECT_THAT(GetNumbers(GetStones(page.get(), "scrollview_inventory_list")), ElementsAre(3, 2, 1, 6, 4, 5));
  EXPECT_EQ(GetText(page.get(), "label_inventory_count"), "6/20");

  Press(page.get(), "btn_sell_tab");
  // The tiles are looked up anew for each call, because sorting or syncing may have replaced them.
  // The answer joins the count and the price, as in "1/10 100".
  const auto tick = [&](int no) {
    for (MagicStoneIconUi* icon : GetStones(page.get(), "scrollview_sell_list")) {
      if (icon->GetMagicStoneServerNo() == no) Press(icon);
    }
    return GetText(page.get(), "label_select_count") + " " + GetText(page.get(), "label_select_price_count");
  };
  EXPECT_EQ(tick(1), "1/10 100");
  EXPECT_EQ(tick(5), "1/10 100");  // Dewdrop wears it
  // A stone of rank 1 brings 100 and one of rank 4 brings 5,000, which makes 5,100 together.
  EXPECT_EQ(tick(3), "2/10 5,100");
  Press(page.get(), "btn_sell_sorting");
  Press(page.get(), "btn_sell_sorting");
  const auto icons = GetStones(page.get(), "scrollview_sell_list");
  // After the wish comes falling rank, and equal ranks go by kind: 3 and 4 have rank 4, then 1, 6
  // and 5 have rank 1.
  EXPECT_THAT(GetNumbers(icons), ElementsAre(2, 3, 4, 1, 6, 5));  // the wish first
  // Places 1 and 3 hold the stones 3 and 1, whose ticks must survive the sorting.
  EXPECT_TRUE(icons[1]->GetCheckVisible() && icons[3]->GetCheckVisible());
  // A second press takes the tick away, so the 100 of stone 1 is gone.
  EXPECT_EQ(tick(1), "1/10 5,000");

  Press(page.get(), "btn_inventory_tab");
  Press(page.get(), "btn_sell_tab");
  std::vector<Stone> many;
  const int most = SharedConfig::Get().ms_inventory_select_limit_size;
  // One stone more than may be selected, all of rank 1, so that the last tick meets the limit.
  for (int no = 1; no <= most + 1; ++no) many.push_back({no, 1, 1});
  SyncStones(many);
  Press(page.get(), "btn_sell_sorting");
  for (int no = 1; no <= most; ++no) tick(no);
  // Ten stones at 100 make 1,000; the eleventh is refused and changes neither number.
  EXPECT_EQ(tick(most + 1), "10/10 1,000");
}

TEST_F(MagicStonePagesTest, OffersWhatCanBeDoneWithAStone) {
  const auto page = Open<MagicStoneEquipUi>("1_67/stone_equip.ccbi", {0, 0});
  CommandDiary asked({kShowOwnMagicStoneInfo});
  page->Show();
  Step(5, 0.1f);
  const auto getSpirits = [&] {
    return FindTiles<MiddleCardButtonUi>(
        Find<engine::ScrollView>(page.get(), "spirit_inventory_scrollview")->GetContainer());
  };
  // Three cards are owned but two tiles appear, as a card without a fitting stone is left out.
  ASSERT_EQ(getSpirits().size(), 2u);
  // Ember wears nothing, so her stones can only be put on. Dewdrop wears 5, so 4 is offered as a
  // change and 5 can be taken off.
  const struct {
    const char* spirit;
    std::vector<int> stones;  // the best first
    std::vector<Mode> modes;
  } kCases[] = {{"ember", {3, 2, 1}, {Mode::kEquip, Mode::kEquip, Mode::kEquip}},
                {"dewdrop", {4, 5}, {Mode::kChange, Mode::kDetach}}};
  for (const auto& row : kCases) {
    SCOPED_TRACE(row.spirit);
    for (MiddleCardButtonUi* tile : getSpirits()) {
      if (tile->GetCardId() == row.spirit) Press(tile, "self_btn_conn");
    }
    const auto icons = GetStones(page.get(), "magic_stone_inventory_scrollview");
    EXPECT_EQ(GetNumbers(icons), row.stones);
    // The icons can't be pressed while they move in; the steps below let them arrive before the
    // presses.
    EXPECT_FALSE(Find<engine::ControlButton>(icons[0], "self_btn")->IsTouchEnabled());  // on its way
    Step(5, 0.1f);
    EXPECT_TRUE(Find<engine::ControlButton>(icons[0], "self_btn")->IsTouchEnabled());
    for (size_t i = 0; i < icons.size(); ++i) {
      Press(icons[i]);
      // The payload begins with the mode, and the newest command belongs to the press just made.
      EXPECT_EQ(asked.commands.back().Payload().Take<Mode>(), row.modes[i]);
    }
    // The panel for the worn stone belongs to Dewdrop's case, the one whose modes end in kDetach.
    EXPECT_EQ(IsShown(page.get(), "equip_info_wrapper_node"), row.modes.back() == Mode::kDetach);
    // The big icon leads back to the choice of spirits, which the next case needs.
    Press(page.get(), "spirit_big_icon_btn");
    Step(5, 0.1f);
  }
}

TEST_F(MagicStonePagesTest, InformationHasOneButtonForEachPlace) {
  const auto popup = Open<PopupMagicStoneInfoUi>("1_67/stone_info.ccbi", {0, 0});
  // A null name stands for a mode without a button; for these, none of the five may show.
  constexpr std::pair<Mode, const char*> kButtons[] = {{Mode::kSell, "btn_magic_stone_sell"},
                                                       {Mode::kEquip, "btn_magic_stone_equip"},
                                                       {Mode::kChange, "btn_magic_stone_change"},
                                                       {Mode::kDetach, "btn_magic_stone_division"},
                                                       {Mode::kSelect, "btn_magic_stone_select"},
                                                       {Mode::kNothing, nullptr},
                                                       {Mode::kView, nullptr}};
  for (const auto& [mode, button] : kButtons) {
    PostUiCommand(kShowOwnMagicStoneInfo, mode, 1, 2);
    for (const auto& [other, name] : kButtons) {
      if (!name) continue;
      // This compares pointers, not letters. It works because both come from the same table, where
      // a name is found at its own address.
      EXPECT_EQ(IsShown(popup.get(), name), name == button) << name;
    }
    EXPECT_EQ(IsShown(popup.get(), "price_wrapper"), mode == Mode::kSell);
    // Stone 2 is already wished for, so the popup offers to take the wish back in whatever mode it
    // is.
    EXPECT_TRUE(IsShown(popup.get(), "wish_remove_btn"));
  }
  PostUiCommand(kShowOwnMagicStoneInfo, Mode::kSell, -1, 5);  // worn
  EXPECT_FALSE(Find<engine::ControlButton>(popup.get(), "btn_magic_stone_sell")->IsTouchEnabled());
  // A stone of rank 1 shows a line for the third basic ability; the stone of rank 4 below has a
  // special ability to show and hides that line.
  EXPECT_TRUE(IsShown(popup.get(), "basic3_desc_label"));
  PostUiCommand(kShowOwnMagicStoneInfo, Mode::kView, -1, 3);  // of the highest rank
  EXPECT_FALSE(IsShown(popup.get(), "basic3_desc_label"));
  EXPECT_TRUE(IsShown(popup.get(), "special1_title_label"));

  PostUiCommand(kShowOtherPlayerMagicStoneInfo, Mode::kView, "friend", 1, 2);
  EXPECT_EQ(GetText(popup.get(), "spirit_name_label"), "");  // he has no such stone
  EXPECT_FALSE(IsShown(popup.get(), "wish_add_btn") || IsShown(popup.get(), "wish_remove_btn"));
}

TEST_F(MagicStonePagesTest, AStoneOfUnknownRankLeavesAnEmptyPlace) {
  std::vector<std::string> problems;
  engine::SetProblemListener([&](const std::string& line) { problems.push_back(line); });
  SyncStones({{7, 1, 9}});
  // The listener holds a reference to the local vector, so it has to be removed before the test
  // ends.
  engine::SetProblemListener(nullptr);
  EXPECT_THAT(problems, ElementsAre(testing::HasSubstr("rank 9")));
  const auto icon = Open<MagicStoneIconUi>("1_5/magic_stone_icon.ccbi");
  // The stone was refused during the sync, so the icon finds no stone under number 7 and falls
  // back to the blank circle.
  icon->SetOwnMagicStone(7);
  EXPECT_EQ(GetPicture(icon.get(), "magic_stone_image"), "slot_circle_blank_02.png");
}

TEST_F(MagicStonePagesTest, TwoStonesOfARankAreChosen) {
  // Rows 1, 3 and 5 stay as the fixture made them. Of the unattached stones, 1, 2 and 4 now have
  // rank 1, while 3 and 6 have rank 4; 5 has rank 1 but is worn.
  SyncStones({{2, 2, 1, 0, 1}, {4, 8, 1}, {6, 2, 4}});
  const auto page = Open<MagicStoneSynthesisUi>("1_67/stone_choice.ccbi", {0, 0});
  page->Show();
  PostUiCommand(kSetMagicStoneSynthesisRank, MagicStoneRankType::kB);
  const auto getIcons = [&] { return GetStones(page.get(), "scroll_view_magic_stone_list"); };
  // The leading 0 is a tile for no stone, which empties a slot when it is chosen.
  EXPECT_THAT(GetNumbers(getIcons()), ElementsAre(0, 1, 2, 4));
  Press(page.get(), "btn_sort_by_property");
  EXPECT_THAT(GetNumbers(getIcons()), ElementsAre(0, 2, 1, 4));

  CommandDiary changes({kRefreshMagicStoneSynthesisList, kShowMagicStoneSynthesisMessageBox});
  const auto* combine = Find<engine::ControlButton>(page.get(), "btn_synthesis");
  const auto getSlots = [&] {
    const DataStream& slots = changes.commands.back().Payload();
    // Braces make the two reads run from left to right, so first is the left slot. Reading moves
    // the cursor, so a command can be read this way once.
    return std::pair<int, int>{slots.Take<int>(), slots.Take<int>()};
  };
  PostUiCommand(kMagicStoneSelectedForSynthesis, 1);
  EXPECT_FALSE(combine->IsTouchEnabled());
  PostUiCommand(kMagicStoneSelectedForSynthesis, 2);
  EXPECT_TRUE(combine->IsTouchEnabled());
  PostUiCommand(kMagicStoneSelectedForSynthesis, 4);  // instead of the last one
  EXPECT_EQ(getSlots(), std::pair(1, 4));
  // Tile 3 is stone 4, which lies in a slot now and can't be chosen again.
  EXPECT_FALSE(Find<engine::ControlButton>(getIcons()[3], "self_btn")->IsTouchEnabled());
  // The left slot must be made the current one first, or the empty tile would clear the slot
  // chosen last.
  Press(FindNode(page.get(), "btn_magic_stone_left_slot"));
  Press(getIcons()[0]);  // no stone
  EXPECT_EQ(getSlots(), std::pair(0, 4));
  EXPECT_FALSE(combine->IsTouchEnabled());

  // A formula counts as soon as the player has found it.
  const auto box = Open<MagicStoneSynthesisMSGBoxUi>("1_67/stone_choice_question.ccbi", {0, 0});
  PostUiCommand(kShowMagicStoneSynthesisMessageBox, 2, 1, MagicStoneRankType::kB);
  EXPECT_EQ(GetText(box.get(), "label_synthesis_price_msg_box"), "500");
  EXPECT_TRUE(IsShown(box.get(), "node_formula_mark"));
  Sync("[{'st':{'tn':'tbl_composition_formula','ra':{'1':[1,2,13]}}}]");
  // The same question is posted again so that the box is filled with the new formula known.
  PostUiCommand(kShowMagicStoneSynthesisMessageBox, 2, 1, MagicStoneRankType::kB);
  EXPECT_FALSE(IsShown(box.get(), "node_formula_mark"));
  EXPECT_EQ(Find<MagicStoneIconUi>(box.get(), "ccb_output_magic_stone")->GetMagicStoneIdx(), 4);
}

TEST_F(MagicStonePagesTest, TheBookTellsWhatAKindCanDo) {
  const auto book = Open<IllustratedMagicStoneBookUi>("1_67/stone_book.ccbi", {0, 0});
  // Kind 2 is switched off before Show builds the list, so the second icon is kind 3.
  LobbyContext::GetDisableMagicStoneList().insert(2);
  book->Show();
  const auto icons = GetStones(book.get(), "scroll_view_icon_list");
  ASSERT_EQ(icons.size(), 11u);
  EXPECT_EQ(icons[1]->GetMagicStoneIdx(), 3);

  // The page for a kind must be open before the press, since the press in the book is what makes
  // it appear.
  const auto page = Open<MagicStoneDetailInfoUi>("1_67/stone_kind.ccbi", {0, 0});
  Press(icons[0]);
  EXPECT_TRUE(page->IsVisible());
  EXPECT_EQ(GetText(page.get(), "label_magic_stone_ability_info"), "Abilities: 2, special: 1");
  // A recovery of 3.6 to 6 seconds in a battle of a minute
  EXPECT_EQ(GetText(page.get(), "label_magic_stone_basic_ability_7"),
            "Gives back 6.0 to 10.0% of your time");
  Press(page.get(), "btn_tab_menu_special_ability");
  // The tab swaps the basic panel for the special one.
  EXPECT_FALSE(IsShown(page.get(), "node_magic_stone_basic_ability_detail_info"));
  EXPECT_FALSE(IsShown(page.get(), "node_magic_stone_special_ability_3"));
  Press(page.get(), "btn_magic_stone_rank_b");
  EXPECT_EQ(GetText(page.get(), "label_magic_stone_ability_info"), "Abilities: 1");
  // At rank B there is one ability and no special one, so the page goes back to the basic panel by
  // itself.
  EXPECT_TRUE(IsShown(page.get(), "node_magic_stone_basic_ability_detail_info"));
}
