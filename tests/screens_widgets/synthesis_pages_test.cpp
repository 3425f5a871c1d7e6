/*
 * Checks the screens on which two cards are made into a new one: choosing the cards, the question
 * before the start, the places where the work goes on, and the book of formulas. The fixture syncs
 * one player with a few cards, gold and stones at a fixed time, and the tests add work or found
 * formulas to that. Pages are driven by UI commands, button presses and Show(), and time moves by
 * the wall clock together with Step(). Several tests reuse one page for case after case, so what
 * an earlier case showed must be gone in the next.
 */
#include "engine/base/clock.h"
#include "game/data/user_data.h"
#include "game/screens/collection/card_synthesis_msg_box_ui.h"
#include "game/screens/collection/card_synthesis_ready_ui.h"
#include "game/screens/collection/card_synthesis_ui.h"
#include "game/screens/collection/instant_synthesis_price.h"
#include "game/screens/collection/synthesis_formula_list_ui.h"
#include "game/screens/collection/synthesis_formula_msg_box_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

using enum UiCommandType;

// Fixed, so that the times left and the prices that depend on them can be compared exactly.
constexpr int kNow = 1'750'000'000;
constexpr auto kBoss = RuneDataType::kBoss;
constexpr auto kBronze = RuneDataRankType::kBronze;

// Ember has three copies of grade 1, of which one flies in the deck; Dewdrop has two, and Twinkle only the
// one in the deck.
class SynthesisPagesTest : public WidgetStage {
 protected:
  SynthesisPagesTest() {
    engine::SetWallClock(kNow);
    Sync(
        "[{'st':{'tn':'tbl_play_info','ra':{'1':[10,0,0,0,1,0,false,false,false,0]}}},"
        "{'st':{'tn':'tbl_balance','ra':{'1':[5000,50,0,0,0,0,0,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_rune','ra':{'1':[0,0,10,0,0,9]}}},"
        "{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,3,0,0,0,0,1,1,0,0,0,0],"
        "'2':[2,8,1,0,2,0,0,0,0,1,1,0,0,0,0],'3':[3,14,1,0,1,0,0,0,0,1,1,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_card_slot','ra':{'1':[1,1,0,0,3,1]}}}]");
    // The deck is built from the synced tables, so this comes after the sync. Cards in it can't be
    // spared.
    Me().LoadDeck();
  }
  // The first place has been at work since then; what was finished at once before counts.
  void SyncWork(int start, int finishedAt, int step) {
    // A start of 0 leaves the place empty. finishedAt and step tell when work was last finished at
    // once and how far the price had risen by then.
    Sync("[{'st':{'tn':'tbl_card_composition','ra':{'1':[" + std::to_string(start) +
         ",0,0,1,8,0,0,0,0]}}},{'st':{'tn':'tbl_card_composition_instant','ra':{'1':[" +
         std::to_string(finishedAt) + "," + std::to_string(step) + ",0,0,0,0]}}}]");
  }

  static void Press(engine::Node* root, const std::string& name) {
    auto* button = Find<engine::ControlButton>(root, name);
    ASSERT_TRUE(button) << name;
    // The event goes out even if the button is switched off, so tests ask IsTouchEnabled() where
    // that matters.
    button->SendControlEvent(engine::kTouchUpInside);
  }
};

}  // namespace

TEST_F(SynthesisPagesTest, OffersTheCopiesThatCanBeSpared) {
  const auto page = Open<CardSynthesisUi>("1_67/synthesis_choice.ccbi", {0, 0});
  PostUiCommand(kShowCardSynthesis, 1, kBoss, kBronze, 10);
  // A reference to the grid's own tiles, so list() sees each later change of order or count.
  const auto& tiles = dynamic_cast<OwnCardListUi*>(
                          Find<engine::ScrollView>(page.get(), "scroll_view_card_list")->GetContainer())
                          ->GetGrid()
                          .GetTiles();
  const auto list = [&] {
    std::string text;
    // The first tile stands for nobody and has no card to tell of.
    for (size_t i = 1; i < tiles.size(); ++i) {
      text += tiles[i]->GetCardId() + " " + GetText(tiles[i].get(), "label_card_count") + " ";
    }
    return text;
  };
  const auto* start = Find<engine::ControlButton>(page.get(), "btn_card_synthesis");
  // Copies in the deck are taken off: Ember has 3 - 1 = 2, Dewdrop keeps 2, and Twinkle with 1 - 1
  // = 0 isn't listed.
  EXPECT_EQ(list(), "ember 2 dewdrop 2 ");
  EXPECT_FALSE(start->IsTouchEnabled());

  Press(tiles[1].get(), "self_btn_conn");
  EXPECT_EQ(list(), "ember 1 dewdrop 2 ");
  Press(tiles[1].get(), "self_btn_conn");  // the right place was chosen by itself
  EXPECT_EQ(list(), "ember 0 dewdrop 2 ");
  EXPECT_FALSE(Find<engine::ControlButton>(tiles[1].get(), "self_btn_conn")->IsTouchEnabled());
  EXPECT_TRUE(start->IsTouchEnabled());
  // Empties the place chosen last, so one Ember comes back and the start is off again with one
  // place filled.
  Press(tiles[0].get(), "self_btn_conn");  // nobody
  EXPECT_EQ(list(), "ember 1 dewdrop 2 ");
  EXPECT_FALSE(start->IsTouchEnabled());

  Press(page.get(), "btn_sort_by_property");
  EXPECT_EQ(list(), "dewdrop 2 ember 1 ");
  Press(page.get(), "btn_sort_by_count_ascending_order");
  // Ember has one copy left to spare and Dewdrop two, so Ember leads. The button then changes to
  // the other direction.
  EXPECT_EQ(list(), "ember 1 dewdrop 2 ");
  EXPECT_TRUE(IsShown(page.get(), "btn_sort_by_count_descending_order"));

  auto* place = Find<CardBigButtonUi>(page.get(), "btn_left_big_card");
  // The layout may give the place a scale of its own; a press and a release have to end at that
  // one.
  const float size = place->GetScale();
  for (const bool isPressed : {true, false}) {
    Find<ZoomControlButtonUi>(place, "bg_button_conn")->DoZoomAction(isPressed);
    Step(30);
  }
  EXPECT_FLOAT_EQ(place->GetScale(), size);

  EXPECT_FALSE(IsShown(page.get(), "nobody_to_spare"));
  // The cards synced above are all of grade 1, so asking with 3 finds none.
  PostUiCommand(kShowCardSynthesis, 3, kBoss, kBronze, 10);
  EXPECT_TRUE(IsShown(page.get(), "nobody_to_spare"));
}

TEST_F(SynthesisPagesTest, TellsWhatIsKnownOfTheResult) {
  const auto box = Open<CardSynthesisMSGBoxUi>("1_67/synthesis_question.ccbi", {0, 0});
  const struct {
    const char* what;
    int left, right;
    bool isCard;
    // An empty string goes with a card, a file name with a known mark, and null with the odds for
    // two elements.
    const char* result;  // its mark, or none
  } kCases[] = {{"the same", 1, 1, true, ""},
                {"a formula still to be found", 1, 8, false, "mark_light_big.png"},
                {"one element", 1, 6, false, "mark_fire_big.png"},
                {"two elements each", 30, 31, false, nullptr}};
  for (const auto& row : kCases) {
    SCOPED_TRACE(row.what);
    PostUiCommand(kShowCardSynthesisMessageBox, row.left, row.right, 1, kBoss, kBronze, 10);
    EXPECT_EQ(IsShown(box.get(), "node_formula_card"), row.isCard);
    EXPECT_EQ(IsShown(box.get(), "node_formula_mark"), !row.isCard);
    if (row.isCard) continue;
    EXPECT_EQ(IsShown(box.get(), "sprite_output_mark"), row.result != nullptr);
    EXPECT_EQ(IsShown(box.get(), "sprite_dual_odds"), row.result == nullptr);
    if (!row.result) continue;
    EXPECT_EQ(GetPicture(box.get(), "sprite_output_mark"), row.result);
  }
  // The box still holds the last case, so both nodes have to be hidden again.
  PostUiCommand(kShowCardSynthesisMessageBox, 1, 30, 1, kBoss, kBronze, 10);  // no rule fits
  EXPECT_FALSE(IsShown(box.get(), "node_formula_card"));
  EXPECT_FALSE(IsShown(box.get(), "node_formula_mark"));

  Sync("[{'st':{'tn':'tbl_composition_formula','ra':{'1':[1,1,1]}}}]");
  // The pair from the second case, now in the other order: once its formula is found, the box
  // shows the card itself instead of a mark.
  PostUiCommand(kShowCardSynthesisMessageBox, 8, 1, 1, kBoss, kBronze, 10);
  EXPECT_TRUE(IsShown(box.get(), "node_formula_card"));
  EXPECT_EQ(Find<MiddleCardButtonUi>(box.get(), "ccb_output_card")->GetCardId(), "steamy");
}

TEST_F(SynthesisPagesTest, FinishingAtOnceGetsDearerForAWhile) {
  // The price doubles with each step: 2,000, 4,000, 8,000 gold.
  EXPECT_EQ(GetInstantSynthesisPriceText(1, 2), "8,000 gold");
  EXPECT_EQ(GetInstantSynthesisPriceText(2, 2), "10 spirit stones");
  // Doubling 40 times would overflow an int, so the price stops at the largest one.
  EXPECT_EQ(GetInstantSynthesisPrice(1, 40).amount, 2147483647);

  // The last instant finish is at 0, long ago, so step 3 no longer counts and the price is back at
  // 2,000.
  SyncWork(kNow - 100, 0, 3);
  const auto page = Open<CardSynthesisReadyUi>("1_67/synthesis_places.ccbi", {0, 0});
  page->Show();
  Step();
  auto* slot = FindNode(page.get(), "card_synthesis_ready_slot_1");
  EXPECT_EQ(GetText(slot, "immediately_price_label"), "2,000 gold");
  // The work takes an hour; after 100 seconds 3500 are left, which is 58 full minutes.
  EXPECT_EQ(GetText(slot, "result_time_label"), "00:58");

  CommandDiary boxes({kShowTwoButtonMessageBox, kShowTwoTextMessageBox});
  SyncWork(kNow - 100, kNow - 200, 2);
  Step();
  EXPECT_EQ(GetText(slot, "immediately_price_label"), "8,000 gold");
  Press(slot, "immediately_synthesis_btn");  // he has 5,000
  EXPECT_THAT(boxes.TakeTypes(), ElementsAre(kShowTwoButtonMessageBox));
  SyncWork(kNow - 100, kNow - 200, 1);
  // No step has run since the sync, and still the box asks for the 4,000 of step 1, which his
  // 5,000 can pay.
  Press(slot, "immediately_synthesis_btn");
  ASSERT_EQ(boxes.commands.size(), 1u);
  const DataStream& box = boxes.commands[0].Payload();
  EXPECT_EQ(box.Take<std::string>(), "Finish now?");
  EXPECT_EQ(box.Take<std::string>(), "4,000 gold to finish right now.");
  EXPECT_EQ(box.Take<std::string>(), "In 6 min it costs 2,000 gold again.");
}

TEST_F(SynthesisPagesTest, APlaceShowsWhatHappensInIt) {
  const auto page = Open<CardSynthesisReadyUi>("1_67/synthesis_places.ccbi", {0, 0});
  page->Show();
  auto* slot = FindNode(page.get(), "card_synthesis_ready_slot_1");
  CommandDiary asked({kShowOneButtonMessageBox, kOpenCardSynthesis});
  Press(FindNode(slot, "ready_left_btn"), "use_btn");
  // The left place opens the choice of cards, while the right one answers with a message.
  Press(FindNode(slot, "ready_right_btn"), "use_btn");  // a rune is missing
  EXPECT_THAT(asked.TakeTypes(), ElementsAre(kOpenCardSynthesis, kShowOneButtonMessageBox));

  // One second of the hour is left. With the clock 2 seconds on, the place has to notice the end
  // in its own steps, without another Show().
  SyncWork(kNow - 3599, 0, 0);
  page->Show();
  EXPECT_TRUE(IsShown(slot, "immediately_synthesis_btn"));
  engine::SetWallClock(kNow + 2);
  Step(3);
  EXPECT_FALSE(IsShown(slot, "immediately_synthesis_btn"));
  EXPECT_TRUE(IsShown(slot, "synthesis_complete_btn"));

  SyncWork(0, 0, 0);
  // The work is gone from the data, but the place keeps its finished look until the page is shown
  // again.
  PostUiCommand(kSynthesizedCardPresented);  // nothing was taken out
  EXPECT_TRUE(IsShown(slot, "synthesis_complete_btn"));
  page->Show();
  EXPECT_TRUE(IsShown(slot, "ready_wrapper_node"));
}

TEST_F(SynthesisPagesTest, TheBookOpensWhatWasFound) {
  Sync("[{'st':{'tn':'tbl_composition_formula','ra':{'1':[1,1,2]}}}]");
  const auto book = Open<SynthesisFormulaMSGBoxUi>("1_67/synthesis_formulas.ccbi", {0, 0});
  EXPECT_EQ(ListSpecialFormulas(SynthesisType::kCard).size(), 18u);
  EXPECT_EQ(ListSpecialFormulas(SynthesisType::kMagicStone).size(), 6u);
  PostUiCommand(kShowSynthesisFormulaBook, SynthesisType::kCard);
  Press(book.get(), "btn_special_formula");
  const auto* list = Find<engine::ScrollView>(book.get(), "scrollview_formula_list")->GetContainer();
  // More than the single found formula must be listed, or the count below would prove little.
  ASSERT_GT(list->GetChildren().size(), 3u);
  std::vector<std::string> grounds;
  for (const auto& row : list->GetChildren()) grounds.push_back(GetPicture(row.get(), "sprite_bg"));
  // One formula was synced as found, so one row is open and the others stay closed.
  EXPECT_EQ(std::count(grounds.begin(), grounds.end(), "bg_formula_open.png"), 1);

  PostUiCommand(kHideSynthesisFormulaBook);
  PostUiCommand(kShowSynthesisFormulaBook, SynthesisType::kMagicStone);
  EXPECT_EQ(GetText(book.get(), "label_formula_title"), "Stone formulas");
  // The book was closed at the special formulas and opens at the basic ones again.
  EXPECT_TRUE(IsShown(book.get(), "node_basic_formula_wrapper"));
}
