// An evening of somebody with 300 friends: twenty times from the home page into a battle, past its result and
// back. The game must not grow by it.
#include "bench/bench.h"
#include "server/rules/collector.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/player.h"

namespace {

play::Fault FlyRound(play::Player& player) {
  for (const char* button : {"game_start_btn", "single_play_btn", "game_start_phase1_btn_conn"}) {
    if (play::Fault fault = player.Tap(button); !fault.empty()) return fault;
  }
  if (play::Fault fault = player.WaitForScene("battle", 60); !fault.empty()) return fault;
  for (const char* button : {"pause_btn_conn", "goto_menu_btn_conn"}) {
    if (play::Fault fault = player.Run(1); !fault.empty()) return fault;
    if (play::Fault fault = player.Tap(button); !fault.empty()) return fault;
  }
  return player.GoHome();
}

}  // namespace

int main() {
  const std::string resources = host::GetProgramFolder() + "../content/";
  loopback::Server server({.content = resources, .todayCards = 0});
  if (!server.Start()) return 1;
  server.Visit([](loopback::Game& game) {
    loopback::Player& me = game.people.Add("1001");
    SetUpNewPlayer(game, me);
    MakeCollector(game, me);
    me.One("tbl_balance").Set("play_coin", 100);
  });
  auto player = play::Player::Begin(
      {.width = 720, .height = 1280, .resourceFolder = resources, .serverUrl = server.GetAddress()});
  if (!player) return 1;
  play::Fault fault = player->StartGame();
  if (fault.empty()) fault = player->GoHome();
  double afterThree = 0;
  for (int round = 1; round <= 20 && fault.empty(); ++round) {
    fault = FlyRound(*player);
    if (round == 3) afterThree = bench::GetUsedMegabytes();
  }
  if (!fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  bench::Check("Growth from the third to the twentieth battle, in megabytes",
               bench::GetUsedMegabytes() - afterThree, 10);
  return bench::Finish();
}
