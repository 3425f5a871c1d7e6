// The end of a new player's story starts the first battle: once, however often he skips, and again after the
// server refused.

#include <gtest/gtest.h>

#include "tests/play/world.h"

namespace {

constexpr const char* kStart = "/api/start_play.php";

TEST(IntroTest, StartsTheFirstBattleOnce) {
  play::World world({}, nullptr);
  auto& [server, player] = world;
  server.GetFaults().Fail(kStart, loopback::Fault::kStatus, {.value = 99, .message = "Not yet"});
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->Tap("skip_btn", 60), "");
  ASSERT_EQ(player->Tap("confirm_nickname_btn"), "");
  ASSERT_EQ(player->Run(2), "");
  ASSERT_EQ(player->Tap("skip_btn"), "");
  ASSERT_EQ(player->WaitToSee("MessageBoxUi"), "");
  EXPECT_EQ(server.CountRequests(kStart), 1);
  ASSERT_EQ(player->Tap("one_box_btn_1_conn"), "");

  ASSERT_EQ(player->Tap("skip_btn"), "");
  ASSERT_EQ(player->WaitForScene("battle", 60), "");
  EXPECT_EQ(server.CountRequests(kStart), 2);
}

}  // namespace
