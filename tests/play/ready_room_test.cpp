// What the ready room does besides leading into a battle: it tells who rests, sells wings, and stays usable
// when the server says no.

#include <gtest/gtest.h>

#include "game/battle/battle_context.h"
#include "game/data/game_types.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "server/rules/bosses.h"
#include "tests/play/world.h"

namespace {

TEST(ReadyRoomTest, LeadsIntoABattleAfterAll) {
  int boss = 0;
  play::World world({.todayCards = 0}, [&](loopback::Game& game, loopback::Player& me) {
    loopback::PlayerRow purse = me.One("tbl_balance");
    purse.Set("play_coin", 0);
    purse.Set("last_play_coin_refresh_time", game.clock.Now());
    purse.Set("spirit_stone", 100);
    me.Rows("tbl_game_friend_info").front().Set("last_hire_time", game.clock.Now());
    boss = SummonBoss(game, me).Key();
  });
  auto& [server, player] = world;
  ASSERT_EQ(player->GoHome(), "");

  // News about friends that nobody at home has asked for.
  ServerCommunicator::Get()->RequestUpdateFriendList();
  ASSERT_EQ(player->WaitFor([] { return !ServerCommunicator::Get()->IsWaitingResponse(); }, "friends"), "");
  EXPECT_FALSE(UiManager::Get()->IsUiVisible(UiId::kGameReadyRoomUi));

  // Other bosses are chosen on their own page.
  PostUiCommand(UiCommandType::kShowReadyRoom, BattleMode::kBoss, boss);
  ASSERT_EQ(player->Tap("single_play_btn"), "");
  ASSERT_EQ(player->Run(0.5f), "");
  ASSERT_EQ(player->SavePicture("build/pictures/ready/boss.png"), "");
  ASSERT_EQ(player->Tap("exit_btn_in_item_phase_conn"), "");
  ASSERT_EQ(player->Tap("btn_reselect_episode"), "");
  ASSERT_EQ(player->WaitToLose("GameReadyRoomUi"), "");

  ASSERT_EQ(player->Tap("game_start_btn"), "");
  ASSERT_EQ(player->WaitToSee("single_play_btn"), "");
  ASSERT_EQ(player->Run(0.5f), "");
  for (int i = 0; i < 3; ++i) {  // who rests stands at the end
    ASSERT_EQ(player->DragFrom("friend_list_scrollview", {0, 900}), "");
    ASSERT_EQ(player->Run(1), "");
  }
  ASSERT_EQ(player->SavePicture("build/pictures/ready/resting.png"), "");
  ASSERT_EQ(player->Tap("ReadyRoomFriendButtonUi#7"), "");
  ASSERT_EQ(player->Run(0.5f), "");
  ASSERT_EQ(player->SavePicture("build/pictures/ready/first_day.png"), "");

  // The wings are bought, but the start that follows fails.
  server.GetFaults().Fail("/api/start_play.php", loopback::Fault::kStatus, {.value = 134217740});
  ASSERT_EQ(player->Tap("game_start_phase1_btn_conn"), "");
  ASSERT_EQ(player->Tap("MessageBoxUi/two_box_btn_2_conn"), "");
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->Tap("game_start_phase1_btn_conn"), "");
  ASSERT_EQ(player->WaitToLose("GameReadyRoomUi"), "");
  EXPECT_EQ(server.CountRequests("/api/refill_play_coin.php"), 1);
  EXPECT_EQ(server.CountRequests("/api/start_play.php"), 2);
  EXPECT_GT(BattleContext::GetBattleInitData().card_skills[3].card_no, 0);
}

}  // namespace
