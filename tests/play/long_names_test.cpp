// The social pages with the longest names and the highest scores, and some with nothing on them: no text
// leaves its place, which the player here notices by himself.

#include <gtest/gtest.h>

#include "game/ui/ui_manager.h"
#include "server/rules/goods.h"
#include "server/rules/new_player.h"
#include "server/rules/visits.h"
#include "tests/play/world.h"

namespace {

// Twelve of the widest letters and a score of nine digits. The score is entered under the current
// week's id, so that it belongs to the ranking of this week.
void GiveLongName(loopback::Game& game, loopback::Player& pilot) {
  pilot.One("tbl_user_deco").Set("nickname", "WMWMWMWMWMWM");
  pilot.One("tbl_play_info").Set("rank", 5);
  pilot.One("tbl_play_info").Set("last_play_time", game.clock.Now());
  pilot.One("tbl_weekly_score").Set("weekly_id", game.clock.WeeklyId());
  pilot.One("tbl_weekly_score").Set("score", 999'999'999);
}

TEST(LongNamesTest, FitTheirPlaces) {
  const auto meetOthers = [](loopback::Game& game, loopback::Player& me) {
    GiveLongName(game, me);
    SendGift(game, me, {AssetType::kWing}, "Thank you for your patience during yesterday's maintenance", "");
    // Three more pilots like the player himself, all his friends, so that the lists have several
    // full rows. The long name is given after the setup, so the setup can't replace it.
    for (const char* id : {"1002", "1003", "1004"}) {
      loopback::Player& pilot = game.people.Add(id);
      SetUpNewPlayer(game, pilot);
      GiveLongName(game, pilot);
      MakeFriends(game, me, pilot);
    }
  };
  // A small window of two to three, and Korean, so the texts are tried in another language as
  // well.
  play::World world({.todayCards = 0}, meetOthers, {.width = 540, .height = 810, .language = "ko"});
  auto& player = world.player;
  ASSERT_EQ(player->GoHome(), "");
  for (UiId page :
       {UiId::kFriendKakaoPageUi, UiId::kFriendListPageUi, UiId::kLetterPageUi, UiId::kLeagueRankingUi}) {
    const std::string name = UiManager::Get()->ToUiName(page);
    // Names the page in a failure, as all four go through the same lines.
    SCOPED_TRACE(name);
    UiManager::Get()->SetActiveUi(page);
    ASSERT_EQ(player->Run(2), "");
    ASSERT_EQ(player->SavePicture("build/pictures/social/long_" + name + ".png"), "");
  }
}

}  // namespace
