// Friendships begin and end, and what the pages show is true.

#include <gtest/gtest.h>

#include "engine/input/control_button.h"
#include "game/data/user_data.h"
#include "game/ui/ui_id.h"
#include "game/ui/ui_manager.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

TEST(FriendsTest, BeginAndEnd) {
  play::World world({.todayCards = 0}, [](loopback::Game& game, loopback::Player& me) {
    for (const char* id : {"2003", "2004"}) {
      me.AddRow("tbl_friendship_request", {{"requester_user_id", id}, {"request_time", game.clock.Now()}});
    }
  });
  auto& player = world.player;
  ASSERT_EQ(player->GoHome(), "");
  const size_t friends = Me().GetFriendUserIdList().size();
  const size_t requests = Me().GetFriendshipRequestUserIdList().size();

  // One is welcome, one is not.
  UiManager::Get()->SetActiveUi(UiId::kFriendPageMainUi);
  ASSERT_EQ(player->Tap("friend_request_menu_btn_conn"), "");
  ASSERT_EQ(player->Tap("PlayerListUi/confirm_btn_conn"), "");
  ASSERT_EQ(player->Tap("friend_box_btn_2_conn"), "");
  ASSERT_EQ(player->WaitFor([&] { return Me().GetFriendUserIdList().size() == friends + 1; }, "a friend"),
            "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->Tap("PlayerListUi/reject_btn_conn"), "");
  ASSERT_EQ(player->Tap("friend_box_btn_2_conn"), "");
  ASSERT_EQ(player->WaitFor([&] { return Me().GetFriendshipRequestUserIdList().size() == requests - 2; },
                            "no request"),
            "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->PressBack(), "");

  // Who was asked can't be asked again.
  ASSERT_EQ(player->Tap("find_friend_menu_btn_conn"), "");
  ASSERT_EQ(player->Tap("PlayerListUi/request_friend_btn_conn#8"), "");
  ASSERT_EQ(player->Tap("friend_box_btn_2_conn"), "");
  const auto isGrey = [] {
    const play::ScreenView view;
    const auto* part = view.Find("PlayerListUi/request_friend_btn_conn#8");
    return part && !dynamic_cast<engine::ControlButton*>(part->node)->IsTouchEnabled();
  };
  EXPECT_EQ(player->WaitFor(isGrey, "the grey button"), "");
  ASSERT_EQ(player->PressBack(), "");

  ASSERT_EQ(player->Tap("in_game_friend_menu_btn_conn"), "");
  ASSERT_EQ(player->Tap("PlayerListUi/cancel_friend_btn_conn"), "");
  ASSERT_EQ(player->Tap("request_friend_box_conn/fire_card_conn"), "");  // a last look
  ASSERT_EQ(player->Tap("CardInfoPageUi/exit_btn_conn"), "");
  ASSERT_EQ(player->Tap("friend_box_btn_2_conn"), "");
  EXPECT_EQ(player->WaitFor([&] { return Me().GetFriendUserIdList().size() == friends; }, "the end"), "");
}

}  // namespace
