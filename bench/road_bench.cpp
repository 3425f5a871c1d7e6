// The way of a new player from the first picture to the home page, on a window of 720 x 1280 pixels: how much
// a frame works at most, and what the game takes of the memory by then.
#include <algorithm>
#include <string>
#include <vector>

#include "bench/bench.h"
#include "engine/base/director.h"
#include "tests/play/player.h"

int main() {
  auto player = play::Player::Begin({.width = 720,
                                     .height = 1280,
                                     .resourceFolder = host::GetProgramFolder() + "../content",
                                     .clock = play::Player::kToday});
  if (!player) return 1;
  player->DrawEveryFrame();
  const double phone = bench::GetUsedMegabytes();  // Java and GL
  const play::Fault fault = player->GoHome();
  if (!fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  // Before the first picture nobody waits for a frame.
  const std::vector<float>& times = player->GetFrameTimes();
  bench::Check("Longest frame on the way home, in milliseconds",
               *std::max_element(times.begin() + 1, times.end()) * 1000, 100);
  bench::Check("Pictures unpacked in one frame, in megabytes", std::ranges::max(player->GetUnpacked()), 10);
  bench::Check("Memory at home beyond Java and GL, in megabytes", bench::GetUsedMegabytes() - phone, 140);
  bench::Check("Draw calls at home", engine::Director::Get().GetDrawCallCount(), 12);
  return bench::Finish();
}
