/*
 * Checks that screens survive tables which point to things that do not exist: the place stays
 * empty or the player stays where he is, and a line goes to the log. BrokenTables lays its own
 * card and formula tables over the real ones, and the fixture collects the reported problems in
 * one string. The tests then open cards, promotions, a battle, its result and the shops with
 * numbers or names that lead nowhere.
 */
#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "game/app/common_vars.h"
#include "game/screens/battle_prep/battle_choice.h"
#include "game/screens/battle_prep/battle_hand_over.h"
#include "game/screens/battle_prep/battle_result_page_ui.h"
#include "game/screens/collection/card_promotion_page_ui.h"
#include "game/screens/collection/special_formulas.h"
#include "game/screens/shop/black_market_item_button.h"
#include "game/screens/shop/shop_buy_page_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::HasSubstr;

namespace {

// Ember's picture is missing, and his promotion; the only formula makes something that nobody knows.
class BrokenTables {
 protected:
  BrokenTables() {
    // The card itself is sound enough to be found, so the failure comes only when its picture or
    // promotion is looked up.
    folder_.Write("GameRes/Db/card.xml",
                  "<root><card id='ember' no='1'><type>fire</type><small_btn_image_1>Graphics/lost.png"
                  "</small_btn_image_1><promotion_condi_id>lost</promotion_condi_id></card></root>");
    // Both inputs are card 1, which exists; only the output 900 leads nowhere.
    folder_.Write(
        "GameRes/Db/composition_formula_special.xml",
        "<root><composition_formula_special id='lost' no='1'><input_1>1</input_1><input_2>1</input_2>"
        "<output>900</output></composition_formula_special></root>");
    engine::SetResourceOverlayFolder(folder_.GetPath());
  }
  // Runs before folder_ is destroyed, so the overlay is switched off while its folder still
  // exists.
  ~BrokenTables() { engine::SetResourceOverlayFolder(""); }

 private:
  TemporaryFolder folder_;
};

// The order of the bases matters: BrokenTables is built first and destroyed last, so the broken
// tables are in place before the stage is set up and until it is gone.
class BrokenTablesTest : BrokenTables, public WidgetStage {
 protected:
  BrokenTablesTest() {
    Sync("[{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,5,0,0,0,0,1,1,0,0,0,0]}}}]");
    // Set after the sync, so problems reported earlier are not collected. The listener holds
    // `this` and must be taken away before the object goes, as the destructor does.
    engine::SetProblemListener([this](const std::string& line) { problems_ += line + "\n"; });
  }
  ~BrokenTablesTest() override { engine::SetProblemListener(nullptr); }

  // One line for each problem. It is not emptied within a test, so the checks look for a part of
  // it.
  std::string problems_;
};

}  // namespace

TEST_F(BrokenTablesTest, LeaveEmptyPlacesAndLinesInTheLog) {
  const auto tile = Open<MiddleCardButtonUi>("1_5/middle_card_btn.ccbi");
  tile->SetCardData("ember", 1, true);
  EXPECT_EQ(GetPicture(tile.get(), "card_image_conn"), "");
  EXPECT_THAT(problems_, HasSubstr("Graphics/lost.png"));

  const auto page = Open<CardPromotionPageUi>("1_67/promotion.ccbi", {0, 0});
  page->Show();
  PostUiCommand(UiCommandType::kShowCardPromotion, std::string("ember"));
  // The wanted number of cards is still shown, but without a promotion the button must stay
  // switched off.
  page->SelectGrade(1);
  EXPECT_EQ(GetText(page.get(), "grade_1_need_card_label_conn"), "5");
  EXPECT_FALSE(FindNode(page.get(), "do_promotion_btn_conn")->IsTouchEnabled());
  EXPECT_THAT(problems_, HasSubstr("No promotion of the card \"ember\""));

  // A formula with an unknown product is left out of the list rather than shown with a gap.
  EXPECT_TRUE(ListSpecialFormulas(SynthesisType::kCard).empty());
  EXPECT_THAT(problems_, HasSubstr("The formula 1 "));
}

TEST_F(BrokenTablesTest, LeaveThePlayerWhereHeCanGoOn) {
  constexpr int kLost = 900;
  // Kept to see that the failed start does not lead into another scene.
  const engine::Scene* scene = engine::Director::Get().GetRunningScene();
  EnterGame(
      {.battle_mode = BattleMode::kDungeon, .dungeon_type = DungeonType::kStages, .selected_stage_no = kLost},
      false);
  // Gives a change of scene the frames to happen, if one had been asked for.
  Step(2);
  EXPECT_EQ(engine::Director::Get().GetRunningScene(), scene);
  EXPECT_THAT(problems_, HasSubstr("There is no battle at phase 0"));

  const auto result = Open<BattleResultPageUi>("1_67/battle_result.ccbi", {0, 0});
  result->Show();
  // Both the reward and the boss are 900, so two separate lookups fail for one result.
  PostUiCommand(UiCommandType::kBattleResultReceived, true, 10, false, kLost, 1, 1, 0, 90, kPlayBossBattle,
                kLost, 0.0f, false, false, false);
  // Eight seconds without a tap: the sequences must reach their end by themselves despite the
  // missing rows.
  Step(80, 0.1f);
  EXPECT_EQ(result->GetTimeline()->GetRunningSequence(), "score_shown");
  EXPECT_THAT(problems_, HasSubstr("No table has the boss 900"));
  EXPECT_THAT(problems_, HasSubstr("No table has the battle's reward 900"));
  // Done by hand, because this fixture's destructor does not clear what the result left in
  // CommonVars.
  CommonVars::Release();
}

TEST_F(BrokenTablesTest, LeaveEmptyPlacesInTheShops) {
  constexpr int kLost = 900;
  // Place 1 leads to an offer that does not exist, next to place 2 with another number. The map is
  // set before the page opens, since the page fills its places from it.
  LobbyContext::SetGoldShopPlaceIdxPairsMap({{1, kLost}, {2, 2}});
  const auto shop = Open<ShopBuyPageUi>("1_67/shop_buy_page.ccbi", {0, 0});
  shop->Show();
  EXPECT_THAT(problems_, HasSubstr("The shop has nothing for place 1: offer 900"));

  const auto thing = Open<BlackMarketItemButton>("Common/black_market_item.ccbi");
  thing->SetSaleItem({.idx = kLost, .count = 1});
  // Without its row the item is hidden as a whole, not shown as an empty button.
  EXPECT_FALSE(thing->IsVisible());
  EXPECT_THAT(problems_, HasSubstr("The shop has no row 900 of the table \"black_market_special_item\""));
}
