// The social pages with the longest names and the highest scores, and some with nothing on them: no text
// leaves its place, which the player here notices by himself.

#include <gtest/gtest.h>

#include "game/ui/ui_manager.h"
#include "server/rules/new_player.h"
#include "server/rules/visits.h"
#include "server/server.h"
#include "tests/play/player.h"

namespace {

loopback::Player& AddPilot(loopback::Game& game, const std::string& id) {
  loopback::Player& pilot = game.people.Add(id);
  SetUpNewPlayer(game, pilot);
  pilot.One("tbl_user_deco").Set("nickname", "WMWMWMWMWMWM");
  pilot.One("tbl_play_info").Set("rank", 5);
  pilot.One("tbl_play_info").Set("last_play_time", game.clock.Now());
  pilot.One("tbl_weekly_score").Set("weekly_id", game.clock.WeeklyId());
  pilot.One("tbl_weekly_score").Set("score", 999'999'999);
  return pilot;
}

TEST(LongNamesTest, FitTheirPlaces) {
  const std::string resources = host::GetProgramFolder() + "../content/";
  loopback::Server server({.content = resources, .todayCards = 0});
  ASSERT_TRUE(server.Start());
  server.Visit([](loopback::Game& game) {
    loopback::Player& me = AddPilot(game, "1001");
    for (const char* id : {"1002", "1003", "1004"}) MakeFriends(game, me, AddPilot(game, id));
  });
  auto player = play::Player::Begin({.width = 540,
                                     .height = 810,
                                     .resourceFolder = resources,
                                     .serverUrl = server.GetAddress(),
                                     .language = "ko"});
  ASSERT_TRUE(player);
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->GoHome(), "");
  for (UiId page :
       {UiId::kFriendKakaoPageUi, UiId::kFriendListPageUi, UiId::kLetterPageUi, UiId::kLeagueRankingUi}) {
    const std::string name = UiManager::Get()->ToUiName(page);
    SCOPED_TRACE(name);
    UiManager::Get()->SetActiveUi(page);
    ASSERT_EQ(player->Run(2), "");
    ASSERT_EQ(player->SavePicture("build/pictures/social/long_" + name + ".png"), "");
  }
}

}  // namespace
