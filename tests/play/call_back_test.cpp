// The news ask to call back who has been away; two days later somebody has come.

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "game/data/user_data.h"
#include "game/platform/morvane_context.h"
#include "tests/play/world.h"

namespace {

TEST(CallBackTest, BringsAFriendHome) {
  constexpr const char* kRafi = "2020";
  constexpr int kMonday = 1'750'089'600 + 4 * 3600;
  play::World world({.clock = kMonday, .todayCards = 0, .news = true});
  auto& [server, player] = world;
  ASSERT_EQ(player->GoHome(), "");
  ASSERT_EQ(player->Tap("view_event_btn"), "");
  ASSERT_EQ(player->Tap("ImageNoticeImageListUi/image_notice_btn#2"), "");
  ASSERT_EQ(player->Tap("two_btn_img_detail_btn"), "");
  ASSERT_EQ(player->WaitToSee("\"Rafi\""), "");
  // Checked before and after, since the mark must go once the friend is back, and not merely the
  // letter arrive.
  ASSERT_TRUE(Me().IsReturningUser(kRafi));
  ASSERT_EQ(player->Tap("PopupReturnUserInviteBtnUi/btn_invite"), "");
  ASSERT_EQ(player->Tap("two_box_btn_2_conn"), "");
  ASSERT_EQ(player->Tap("invite_confirm_btn"), "");

  ASSERT_EQ(player->Run(0.1f), "");  // the server has heard all of the old day
  MorvaneContext::Get()->DoRelogin();
  ASSERT_EQ(player->WaitForScene("logo"), "");
  // Static, so that the lambda below can use it without a capture.
  static constexpr int kWednesday = kMonday + 2 * loopback::Clock::kDay;
  // The server and the game have clocks of their own. Both must move while the logo is shown,
  // before the new login; otherwise the two sides would disagree about the two days that passed.
  server.Visit([](loopback::Game& game) { game.clock.Set(kWednesday); });
  engine::SetWallClock(kWednesday);
  ASSERT_EQ(player->GoHome(), "");
  EXPECT_FALSE(Me().IsReturningUser(kRafi));
  ASSERT_EQ(player->Tap("letter_btn"), "");
  ASSERT_EQ(player->Tap("tab_mail_btn_conn"), "");
  EXPECT_EQ(player->WaitToSee("\"Rafi is back!\""), "");
}

}  // namespace
