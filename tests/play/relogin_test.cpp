// Out of the lobby and back into it, whatever was still under way.

#include <gtest/gtest.h>

#include "game/net/server/server_communicator.h"
#include "game/platform/morvane_context.h"
#include "tests/play/world.h"

namespace {

using loopback::Fault;

TEST(ReloginTest, LeadsBackIntoTheLobby) {
  play::World world;
  auto& [server, player] = world;
  ASSERT_EQ(player->StartGame(), "");
  auto expectLobby = [&] {
    ASSERT_EQ(player->WaitForScene("lobby", 60), "");
    ASSERT_EQ(player->WaitFor([] { return !ServerCommunicator::Get()->IsWaitingResponse(); }, "replies"), "");
    ASSERT_EQ(player->Run(1), "");
  };
  expectLobby();

  // Somebody logged in elsewhere.
  server.GetFaults().Fail("/api/friend_list.php", Fault::kStatus, {.value = 33554436});
  ServerCommunicator::Get()->RequestUpdateFriendList();
  ServerCommunicator::Get()->RequestAdvice();
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->WaitForScene("logo"), "");
  expectLobby();
  EXPECT_EQ(server.CountRequests("/api/get_advice.php"), 0);

  // The player leaves while a reply and a queue are still to come.
  server.GetFaults().Fail("/api/friend_list.php", Fault::kDelay, {.value = 500});
  ServerCommunicator::Get()->RequestUpdateFriendList();
  ServerCommunicator::Get()->RequestAdvice();
  MorvaneContext::Get()->DoLogout();
  ASSERT_EQ(player->WaitForScene("logo"), "");
  expectLobby();
  EXPECT_EQ(server.CountRequests("/api/get_advice.php"), 0);
}

}  // namespace
