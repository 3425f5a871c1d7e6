// A week among neighbours: on Wednesday they have moved on and thought of the player, and on the Monday after
// he sees once how it ended.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/platform/morvane_context.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "server/rules/leagues.h"
#include "server/rules/neighbours.h"
#include "server/rules/visits.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

using testing::Contains;
using testing::Ne;

// Four hours into the week, so that adding two days gives Wednesday of the same week and adding
// seven gives the same hour of the next.
constexpr int kMonday = 1'750'089'600 + 4 * 3600;  // the week begins at 16:00 UTC
constexpr int kDay = loopback::Clock::kDay;

// Runs as the World's past, before the phone starts, so the first login already finds the league,
// the friends and the score.
void JoinLeague(loopback::Game& game, loopback::Player& me) {
  // The weekly id serves as the time when the week began. This fails if kMonday no longer lies in
  // the first day of its week, for then the days added later could cross into another one.
  ASSERT_LT(kMonday - game.clock.WeeklyId(), kDay);
  me.One("tbl_play_info").Set("rank", 5);
  // So many that some think of him, whatever the dice say.
  for (const std::string& id : loopback::Strangers(game.content, 5)) MakeFriends(game, me, game.Meet(id));
  me.One("tbl_weekly_league").Set("league", 1);
  // The score belongs to the week of this id, so both are set together. GetHighestScore repeats
  // the 6,000 as the player's own score.
  me.One("tbl_weekly_score").Set("weekly_id", game.clock.WeeklyId());
  me.One("tbl_weekly_score").Set("score", 6'000);
}

class WeekTest : public testing::Test, protected play::World {
 protected:
  WeekTest() : World({.clock = kMonday, .todayCards = 0}, JoinLeague) {}

  // Moves the whole world to another time. The order matters: what is still on its way reaches the
  // server under the old time, and the clocks change only once the game is back at its logo. The
  // server's clock and the phone's must be set to the same time. An ASSERT that fails in here
  // leaves only this helper, and the test goes on.
  void ComeBack(int time) {
    ASSERT_EQ(player->Run(0.1f), "");  // the server has heard all of the old day
    MorvaneContext::Get()->DoRelogin();
    ASSERT_EQ(player->WaitForScene("logo"), "");
    server.Visit([time](loopback::Game& game) { game.clock.Set(time); });
    engine::SetWallClock(time);
  }
  void Save(const std::string& name, float after = 2) {
    ASSERT_EQ(player->Run(after), "");
    ASSERT_EQ(player->SavePicture("build/pictures/social/" + name + ".png"), "");
  }
  // What a page tells, with a picture of it.
  std::vector<std::string> Read(UiId page, const std::string& name) {
    // The page is opened directly, without a tap, and the texts are taken before home replaces it.
    UiManager::Get()->SetActiveUi(page);
    Save(name, 1);
    std::vector<std::string> texts = player->GetTexts();
    UiManager::Get()->SetActiveUi(UiId::kHomePageMainUi);
    return texts;
  }
  std::vector<std::string> ReadLeague(const std::string& name) {
    // EXPECT stands here because ASSERT cannot be used in a function that returns a value.
    EXPECT_EQ(player->Tap("btn_league_ranking"), "");
    EXPECT_EQ(player->WaitToSee("WeeklyLeagueRankingButtonUi"), "");
    return Read(UiId::kLeagueRankingUi, name);
  }
  // Works out the table of league 1 by the server's own rules at the server's present time, with
  // the player in it, and takes its first row as the best. The test can so compare the page with a
  // number that it does not have to know beforehand.
  int GetHighestScore() {
    int score = 0;
    server.Visit([&](loopback::Game& game) {
      score = LeagueTable(game, 1, game.clock.WeeklyId(), game.clock.Now(), {"1001", 6'000}).front().score;
    });
    return score;
  }
};

// Monday's pages and counts are kept as a measure. On Wednesday they must have changed although
// the player did nothing, and on the next Monday the old week is settled and shown once.
TEST_F(WeekTest, GoesOnWithoutThePlayer) {
  ASSERT_EQ(player->GoHome(), "");
  const auto ranking = Read(UiId::kFriendKakaoPageUi, "monday_ranking");
  const auto league = ReadLeague("monday_league");
  const size_t gifts = Me().GetGiftDataList().size(), mails = Me().GetMailDataList().size();

  ComeBack(kMonday + 2 * kDay);
  ASSERT_EQ(player->WaitToSee("\"Hearts for you\"", 60), "") << "who flew with his spirit?";
  Save("wednesday_home");
  ASSERT_EQ(player->GoHome(), "");
  EXPECT_GT(Me().GetGiftDataList().size(), gifts);
  EXPECT_GT(Me().GetMailDataList().size(), mails);
  EXPECT_THAT(Read(UiId::kFriendKakaoPageUi, "wednesday_ranking"), Ne(ranking));
  const auto leagueNow = ReadLeague("wednesday_league");
  EXPECT_THAT(leagueNow, Ne(league));
  // The page writes its scores with commas, so the number has to be formatted the same way before
  // it is looked for.
  EXPECT_THAT(leagueNow, Contains(Util::Int2IncludeCommasString(GetHighestScore())));
  ASSERT_EQ(player->Tap("letter_btn"), "");
  ASSERT_EQ(player->WaitToSee("LetterPageUi"), "");
  Save("wednesday_mail");

  server.Visit([](loopback::Game& game) {
    // With this score nobody is likely to be ahead of him, so the week's end lifts him from league
    // 1 to league 2.
    game.people.Find("1001")->One("tbl_weekly_score").Set("score", 999'999'999);
  });
  ComeBack(kMonday + 7 * kDay);
  ASSERT_EQ(player->Tap("one_box_btn_1_conn", 60), "");  // his spirit has flown again
  ASSERT_EQ(player->WaitToSee("WeeklyScoreUi"), "");
  Save("last_week");
  ASSERT_EQ(player->Tap("WeeklyScoreUi/ConfirmBtnSelector"), "");
  ASSERT_EQ(player->WaitToSee("WeeklyLeagueRankingUi"), "");
  Save("last_league");
  EXPECT_EQ(Me().GetWeeklyLeagueType(), 2);
  ASSERT_EQ(player->Tap("WeeklyLeagueRankingUi/ConfirmBtnSelector"), "");
  // Its quests pay before the league's wings grow.
  while (!play::ScreenView().Find("PromotionLeagueAnimation")) {
    // When no reward is left to take and the animation has not come, the missing button ends the
    // test, so the loop cannot go on forever.
    ASSERT_EQ(player->Tap("quest_reward_btn_1_conn"), "");
    ASSERT_EQ(player->Run(1), "");
  }
  Save("league_up", 1.5f);
  ASSERT_EQ(player->GoHome(), "");

  // The new league, and with which spirits somebody flies there
  ASSERT_EQ(player->Tap("btn_league_ranking"), "");
  ASSERT_EQ(player->WaitToSee("WeeklyLeagueRankingButtonUi"), "");
  // Asks for the first pilot of the new ranking by his id, so the list must not be empty here.
  PostUiCommand(UiCommandType::kShowLeagueFriendScore, Me().GetWeeklyLeagueRankingUserList().front().userId,
                LeagueSubcategory::kGeneral, 1);
  ASSERT_EQ(player->WaitToSee("btn_light_card_ep1"), "");
  EXPECT_EQ(play::ScreenView().Find("btn_light_card_ep2"), nullptr);
  Save("league_pilot", 1);
  ASSERT_EQ(player->Tap("PopupLeagueFriendScoreUi/ConfirmBtnSelector"), "");
  ASSERT_EQ(player->WaitToLose("PopupLeagueFriendScoreUi"), "");

  // The third of ten is among the best 30 percent.
  ASSERT_EQ(player->Tap("LeagueRankingUi/ExitBtnSelector"), "");
  LobbyContext::SetLeagueInfo(0, 0, 3, 10);
  ASSERT_EQ(player->Tap("btn_league_ranking"), "");
  ASSERT_EQ(player->WaitToSee("\"top 30%\""), "");

  // Told once
  ComeBack(kMonday + 7 * kDay + 3600);
  ASSERT_EQ(player->WaitToSee("game_start_btn", 60), "");
  // An hour later it is still the same new week, so this login must bring neither the old score
  // nor the old league again.
  EXPECT_FALSE(LobbyContext::HasLastWeeklyInfo());
  EXPECT_FALSE(LobbyContext::HasLastWeekLeagueRankingInfo());
}

}  // namespace
