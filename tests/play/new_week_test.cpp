// Who comes back in a new week sees once how the last one ended.

#include <gtest/gtest.h>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/player.h"
#include "tests/play/screen_view.h"

namespace {

TEST(NewWeekTest, TellsHowTheLastOneEnded) {
  const std::string resources = host::GetProgramFolder() + "../content/";
  loopback::Server server({.content = resources, .todayCards = 0});
  ASSERT_TRUE(server.Start());
  // The rows are written before the game starts, so that its first login already finds a player
  // with a past week.
  server.Visit([](loopback::Game& game) {
    loopback::Player& me = game.people.Add("1001");
    SetUpNewPlayer(game, me);
    me.One("tbl_user_deco").Set("nickname", "Mina");
    me.One("tbl_play_info").Set("rank", 5);
    me.One("tbl_weekly_league").Set("league", 1);
    // Slots 1, 2 and 3 get the cards 3, 6 and 9, all for league type 2, which is the type expected
    // further down.
    for (int slot : {1, 2, 3}) {
      me.AddRow("tbl_weekly_league_card", {{"league_type", 2},
                                           {"normal_battle_type", 1},
                                           {"slot", slot},
                                           {"card_idx", 3 * slot},
                                           {"card_grade", 2},
                                           {"card_level", 12}});
    }
    // One week back from the server's own clock, so the score belongs to a week that has ended,
    // whatever day the test runs.
    me.One("tbl_weekly_score").Set("weekly_id", game.clock.WeeklyId() - loopback::Clock::kWeek);
    me.One("tbl_weekly_score").Set("score", 999'999'999);
  });
  auto player = play::Player::Begin({.resourceFolder = resources, .serverUrl = server.GetAddress()});
  ASSERT_TRUE(player);
  ASSERT_EQ(player->StartGame(), "");

  // The long limit covers the start of the game and its login as well as the box itself.
  ASSERT_EQ(player->WaitToSee("WeeklyScoreUi", 60), "");
  ASSERT_EQ(player->Run(2), "");
  ASSERT_EQ(player->SavePicture("build/pictures/social/last_week.png"), "");
  // Both boxes are confirmed by name and in their order. GoHome() would press these same buttons
  // by itself, and the test would not notice a box that never came.
  ASSERT_EQ(player->Tap("WeeklyScoreUi/ConfirmBtnSelector"), "");
  ASSERT_EQ(player->WaitToSee("WeeklyLeagueRankingUi"), "");
  ASSERT_EQ(player->Run(2), "");
  ASSERT_EQ(player->SavePicture("build/pictures/social/last_league.png"), "");
  EXPECT_EQ(Me().GetWeeklyLeagueType(), 2);
  ASSERT_EQ(player->Tap("WeeklyLeagueRankingUi/ConfirmBtnSelector"), "");

  ASSERT_EQ(player->GoHome(), "");
  // What was shown has to be gone from the context by now, or the boxes would have reason to come
  // again.
  EXPECT_FALSE(LobbyContext::HasLastWeeklyInfo());
  EXPECT_FALSE(LobbyContext::HasLastWeekLeagueRankingInfo());

  // The new league, and with which spirits somebody flies there
  ASSERT_EQ(player->Tap("btn_league_ranking"), "");
  ASSERT_EQ(player->WaitToSee("WeeklyLeagueRankingButtonUi"), "");
  // The command is posted directly instead of tapping a row of the list, and asks for the player's
  // own entry, whose cards were stored above.
  PostUiCommand(UiCommandType::kShowLeagueFriendScore, LobbyContext::GetMyUserId(),
                LeagueSubcategory::kGeneral, 1);
  ASSERT_EQ(player->WaitToSee("btn_light_card_ep1"), "");
  // The stored cards have normal_battle_type 1 and no other, so one button is expected and a
  // second is not.
  EXPECT_EQ(play::ScreenView().Find("btn_light_card_ep2"), nullptr);
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->SavePicture("build/pictures/social/league_pilot.png"), "");
  ASSERT_EQ(player->Tap("PopupLeagueFriendScoreUi/ConfirmBtnSelector"), "");
  ASSERT_EQ(player->WaitToLose("PopupLeagueFriendScoreUi"), "");

  // The third of ten is among the best 30 percent.
  ASSERT_EQ(player->Tap("LeagueRankingUi/ExitBtnSelector"), "");
  // Place 3 of 10 is put into the context by hand while the page is closed; opening it again makes
  // it show 3 / 10 as 30 percent.
  LobbyContext::SetLeagueInfo(0, 0, 3, 10);
  ASSERT_EQ(player->Tap("btn_league_ranking"), "");
  ASSERT_EQ(player->WaitToSee("\"top 30%\""), "");
}

}  // namespace
