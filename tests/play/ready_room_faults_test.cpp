// Whatever becomes of what the ready room and the quest page ask the server, the player comes home without
// ending the game.

#include <gtest/gtest.h>

#include "server/server.h"
#include "tests/play/player.h"

namespace {

using loopback::Fault;

// Goes through 4 ways with 5 faults each, 20 rounds in one running game. Each round starts at home
// because the one before it ended there.
TEST(ReadyRoomFaultsTest, EveryWayLeadsHome) {
  const std::string resources = host::GetProgramFolder() + "../content/";
  loopback::Server server({.content = resources, .todayCards = 0, .collector = true});
  ASSERT_TRUE(server.Start());
  // The server must have started by now, since its address goes into the options. Declared later,
  // the player is also destroyed first.
  auto player =
      play::Player::Begin({.resourceFolder = resources, .serverUrl = server.GetAddress(), .collector = true});
  ASSERT_TRUE(player);
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->GoHome(), "");

  const struct {
    const char* path;
    std::vector<const char*> buttons;
  } ways[] = {
      {"/api/confirm_quest_new.php", {"quest_btn", "QuestPageUi/ExitBtnSelector"}},
      {"/api/kakao_friend_stage.php",
       {"today_battle_btn", "btn_reselect_episode", "btn_enter_stage_dungeon"}},
      {"/api/buy_item.php", {"game_start_btn", "single_play_btn", "buy_btn_conn"}},
      {"/api/start_play.php", {"game_start_btn", "single_play_btn", "game_start_phase1_btn_conn"}},
  };
  // The value matters for kStatus, where it is the status that the server answers; the others
  // carry 0.
  const struct {
    const char* name;
    Fault fault;
    int value;
  } faults[] = {{"refused", Fault::kStatus, 134217740},
                {"logged in elsewhere", Fault::kStatus, 33554436},
                {"never arrives", Fault::kCloseConnection, 0},
                {"reply lost", Fault::kLoseReply, 0},
                {"reply cut off", Fault::kCutOff, 0}};
  for (const auto& way : ways) {
    for (const auto& each : faults) {
      SCOPED_TRACE(std::string(way.path) + " " + each.name);
      // Set before the first tap, because the request may leave at any button of the way.
      server.GetFaults().Fail(way.path, each.fault, {.value = each.value});
      for (const char* button : way.buttons) {
        ASSERT_EQ(player->Tap(button), "");
        ASSERT_EQ(player->Run(0.5f), "");
      }
      // An ASSERT, as the next round would otherwise start from an unknown screen.
      ASSERT_EQ(player->GoHome(), "");
    }
  }
}

}  // namespace
