/*
 * Checks the locks and marks on the two menu pages of the collection. MakePlayer() writes a
 * player's rank and the state of one card as synced tables, and the pages turn these into visible
 * nodes when shown. Later changes reach a page by another Show() or by a UI command, so each test
 * syncs first and then triggers the page.
 */
#include "game/data/lobby_const.h"
#include "game/screens/collection/spirit_main_ui.h"
#include "game/screens/collection/spirit_page_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

namespace {

// Sets the player's rank, and whether his Ember is new or can newly be promoted.
std::string MakePlayer(int rank, bool isNew, bool isPromotable) {
  // The column for a new card is turned round: 0 stands for new and 1 for one already seen, while
  // promotable is a plain 1.
  return "[{'st':{'tn':'tbl_play_info','ra':{'1':[" + std::to_string(rank) +
         ",0,0,0,1,0,false,false,false,0]}}},{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,3,0,0,0,0,1," +
         (isNew ? "0" : "1") + "," + (isPromotable ? "1" : "0") + ",0,0,0]}}}]";
}

}  // namespace

TEST_F(WidgetStage, TheCollectionOpensWithThePlayersRank) {
  auto page = Open<SpiritMainUi>("1_67/spirit_main.ccbi");
  EXPECT_FALSE(page->IsVisible());
  // The limit comes from the constants, so the test tries the rank just below it and the limit
  // itself, whatever its value.
  const int rank = LobbyConst::Get().emblem_use_user_min_rank;
  const auto* emblems = Find<engine::ControlButton>(page.get(), "emblem_btn");
  Sync(MakePlayer(rank - 1, false, false));
  page->Show();
  EXPECT_TRUE(IsShown(page.get(), "lock_emblem_node"));
  EXPECT_EQ(GetText(page.get(), "lock_emblem_limit_label"), "Opens at rank " + std::to_string(rank));
  EXPECT_FALSE(emblems->IsTouchEnabled());
  EXPECT_FALSE(IsShown(page.get(), "has_new_spirit_mark_node"));
  EXPECT_FALSE(IsShown(page.get(), "magic_stone_btn"));

  Sync(MakePlayer(rank, true, false));
  page->Show();
  EXPECT_FALSE(IsShown(page.get(), "lock_emblem_node"));
  EXPECT_TRUE(emblems->IsTouchEnabled());
  EXPECT_TRUE(IsShown(page.get(), "has_new_spirit_mark_node"));
}

TEST_F(WidgetStage, TheSpiritMenuTellsWhatWaitsWhere) {
  auto page = Open<SpiritPageUi>("1_5/spirit_page.ccbi");
  Sync(MakePlayer(1, true, true));
  page->Show();
  EXPECT_TRUE(IsShown(page.get(), "node_select_new"));
  EXPECT_TRUE(IsShown(page.get(), "node_promotion_new"));
  EXPECT_TRUE(IsShown(page.get(), "node_lock_synthesis"));
  EXPECT_FALSE(IsShown(page.get(), "btn_awakening"));

  Sync(MakePlayer(1, false, false));
  // The synced data has nothing left to promote, yet a reply that carries false leaves the mark as
  // it was.
  PostUiCommand(UiCommandType::kConfirmPromotableCardsReplied, false);
  EXPECT_TRUE(IsShown(page.get(), "node_promotion_new"));
  // This command makes the page look at the cards again, and both marks go.
  PostUiCommand(UiCommandType::kNewCardsConfirmed);
  EXPECT_FALSE(IsShown(page.get(), "node_select_new"));
  EXPECT_FALSE(IsShown(page.get(), "node_promotion_new"));
}
