// An evening of somebody with 300 friends: twenty times from the home page into a battle, past its result and
// back. The game must not grow by it.
#include "bench/bench.h"
#include "server/rules/collector.h"
#include "tests/play/world.h"

namespace {

// Plays one round from the home page into a battle, out by the pause menu and home again, which
// main repeats twenty times while watching the memory. Each round has to end on the home page
// because the next begins with a button there. The first fault ends the loop and the program,
// before the check.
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
  const auto collect = [](loopback::Game& game, loopback::Player& me) {
    MakeCollector(game, me);
    me.One("tbl_balance").Set("play_coin", 100);
  };
  play::World world({.todayCards = 0}, collect, {.width = 720, .height = 1280});
  auto& player = world.player;
  play::Fault fault = player->GoHome();
  double afterThree = 0;
  for (int round = 1; round <= 20 && fault.empty(); ++round) {
    fault = FlyRound(*player);
    // The first three rounds may fill caches that stay, so growth is counted from here. A fault
    // before this leaves 0, but then the check is not reached.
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
