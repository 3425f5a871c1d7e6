// A flight through phase 20, the fullest one, on a window of 720 x 1280 pixels: what it takes of the memory,
// draws and unpacks.
#include <algorithm>

#include "bench/bench.h"
#include "engine/base/director.h"
#include "tests/play/pilot.h"

// Starts the game with a fixed phase and seed, waits for the battle and lets a pilot fly it for
// thirty seconds. The memory in use before the game starts is taken as the base and subtracted
// from every later reading. A fault is a text that is empty while all goes well; the first one
// ends the flight, is printed and makes the program return 1 before any check.
int main() {
  auto player = play::Player::Begin({.width = 720,
                                     .height = 1280,
                                     .resourceFolder = host::GetProgramFolder() + "../content",
                                     .battle = "phase=20 seed=3"});
  if (!player) return 1;
  const double phone = bench::GetUsedMegabytes();  // Java and GL
  play::Fault fault = player->StartGame();
  if (fault.empty()) fault = player->WaitForScene("battle", 60);
  play::Pilot pilot(*player);
  double memory = 0;
  int drawCalls = 0;
  for (int second = 0; second < 30 && fault.empty(); ++second) {
    fault = pilot.Fly(1);
    // Both values are read after each second of flight, and the highest reading is kept.
    drawCalls = std::max(drawCalls, engine::Director::Get().GetDrawCallCount());
    memory = std::max(memory, bench::GetUsedMegabytes() - phone);
  }
  if (!fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  bench::Check("Memory in phase 20 beyond Java and GL, in megabytes", memory, 160);
  bench::Check("Draw calls of its fullest moment", drawCalls, 40);
  bench::Check("Pictures unpacked in one of its frames, in megabytes",
               std::ranges::max(player->GetUnpacked()), 10);
  return bench::Finish();
}
