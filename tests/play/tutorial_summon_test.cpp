// A new player has the hearts for several spirits, and summons them at once. The tutorial leads on: its mark
// once stayed at the hearts, of which none were left.

#include <gtest/gtest.h>

#include "game/platform/morvane_context.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

TEST(TutorialSummonTest, SeveralSpiritsAtOnceAreAsGoodAsOne) {
  play::World world({.seed = 5, .tutorial = true}, nullptr);
  play::Player& player = *world.player;
  const auto visit = [&](const std::function<void(loopback::Player&)>& look) {
    world.server.Visit([&](loopback::Game& game) {
      if (loopback::Player* me = game.people.Find("1001")) look(*me);
    });
  };
  const auto getGrade = [&] {
    int grade = 0;
    visit([&](loopback::Player& me) { grade = me.One("tbl_play_info").Int("tutorial_state"); });
    return grade;
  };
  ASSERT_EQ(player.StartGame(), "");
  ASSERT_EQ(player.FollowTutorial("", [&] { return getGrade() == 1; }), "");
  visit([](loopback::Player& me) { me.One("tbl_balance").Set("summon_point", 400); });
  MorvaneContext::Get()->DoRelogin();
  constexpr const char* kSeveral = "two_label_box_btn_2_conn";
  ASSERT_EQ(player.FollowTutorial("", [&] { return play::ScreenView().Find(kSeveral); }), "");
  ASSERT_EQ(player.Tap(kSeveral), "");
  EXPECT_EQ(player.WaitFor([&] { return getGrade() == 2; }, "the tutorial's second grade", 10), "");
}
