// The tutorial leads to the first flight, but the player has no wings left, and then takes another flight
// than it shows. A start that is refused brings him no farther; any that succeeds does.

#include <gtest/gtest.h>

#include "server/rules/new_player.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

TEST(TutorialFlightTest, AnyFlightIsTheFirstOne) {
  play::World world({.todayCards = 0, .tutorial = true}, [](loopback::Game& game, loopback::Player& me) {
    me.One("tbl_play_info").Set("tutorial_state", 3);
    CountFlight(me);  // that of the story
    me.AddRow("tbl_score_archive", {{"identifier", 1}, {"basic_score", 5000}});  // the later start is open
    loopback::PlayerRow purse = me.One("tbl_balance");
    purse.Set("play_coin", 0);
    purse.Set("last_play_coin_refresh_time", game.clock.Now());
    purse.Set("spirit_stone", 100);
    purse.Set("gold", 100'000);
  });
  play::Player& player = *world.player;
  const auto getGrade = [&] {
    int grade = 0;
    world.server.Visit([&](loopback::Game& game) {
      grade = game.people.Find("1001")->One("tbl_play_info").Int("tutorial_state");
    });
    return grade;
  };
  ASSERT_EQ(player.StartGame(), "");
  ASSERT_EQ(player.FollowTutorial("", [] { return play::ScreenView().Find("single_play_btn"); }), "");
  ASSERT_EQ(player.Tap("attention_mark_btn"), "");
  ASSERT_EQ(player.Run(1), "");
  ASSERT_EQ(player.Tap("attention_mark_btn"), "");
  ASSERT_EQ(player.Tap("MessageBoxUi/two_box_btn_1_conn"), "");
  EXPECT_EQ(player.WaitToSee("attention_mark_btn"), "");
  EXPECT_EQ(getGrade(), 3);

  // It is told to the server with the flight's result, and once more when its answer is lost.
  world.server.GetFaults().Fail("/api/update_tutorial_state.php", loopback::Fault::kLoseReply);
  ASSERT_EQ(player.Tap("game_start_phase6_btn_conn"), "");
  ASSERT_EQ(player.Tap("MessageBoxUi/two_box_btn_2_conn"), "");
  ASSERT_EQ(player.WaitForScene("battle", 30), "");
  EXPECT_NE(player.WaitToSee("MessageBoxUi", 2), "") << "it would lie over the flight";
  ASSERT_EQ(player.Tap("pause_btn_conn"), "");
  ASSERT_EQ(player.Tap("goto_menu_btn_conn"), "");
  EXPECT_EQ(player.WaitFor([&] { return getGrade() == 4; }, "the grade of the flight"), "");
  ASSERT_EQ(player.FollowTutorial(""), "");
  EXPECT_EQ(getGrade(), 5) << "he has heard of the quests";
}
