// Later the tutorial comes back: with the first emblem, and when a spirit can rise.

#include <gtest/gtest.h>

#include "game/platform/morvane_context.h"
#include "server/rules/cards.h"
#include "tests/play/world.h"

// The player starts at state 5 with an achieved emblem and a card, and two more steps must bring
// him to 7. A rank of 6 opens the emblems' page, so the first visit at home comes before it.
TEST(TutorialTest, ShowsEmblemsAndPromotionsWhenTheyCome) {
  play::World world({.todayCards = 0, .tutorial = true}, [](loopback::Game& game, loopback::Player& me) {
    me.One("tbl_play_info").Set("tutorial_state", 5);
    const int emblem = game.content.Get("card_combination").Rows()[0].No();
    me.AddRow("tbl_card_combination", {{"idx", emblem}, {"achieved", 1}});
    GiveCard(game, me, loopback::DrawableCards(game.content, 1)[0], 1, 3);
  });
  ASSERT_EQ(world.player->GoHome(), "");  // the emblems' page is still closed
  world.server.Visit(
      [](loopback::Game& game) { game.people.Find("1001")->One("tbl_play_info").Set("rank", 6); });
  // The rank was changed on the server alone; the game learns of it by logging in again.
  MorvaneContext::Get()->DoRelogin();
  ASSERT_EQ(world.player->FollowTutorial("build/pictures/tutorial_later"), "");
  world.server.Visit([](loopback::Game& game) {
    loopback::Player& me = *game.people.Find("1001");
    EXPECT_EQ(me.One("tbl_play_info").Int("tutorial_state"), 7);
    // Any number but 0 means that the tutorial had him put an emblem into the first slot.
    EXPECT_NE(me.One("tbl_card_combination_slot").Int("slot1_comb_no"), 0);
  });
}
