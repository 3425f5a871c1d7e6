// Somebody who has everything walks through the pages of his collection, on a window of 720 x 1280 pixels:
// no page, tab or new order may take longer than a blink.
#include <algorithm>
#include <vector>

#include "bench/bench.h"
#include "tests/play/script.h"

int main() {
  auto player = play::Player::Begin({.width = 720,
                                     .height = 1280,
                                     .resourceFolder = host::GetProgramFolder() + "../content",
                                     .collector = true,
                                     .page = "SpiritMainUi"});
  if (!player) return 1;
  player->DrawEveryFrame();
  play::Fault fault = player->StartGame();
  if (fault.empty()) fault = player->WaitToSee("SpiritMainUi", 60);
  const size_t start = player->GetFrameTimes().size();
  if (fault.empty()) fault = play::RunScript(*player, "tests/play/spirits.steps");
  if (!fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  const std::vector<float>& times = player->GetFrameTimes();
  bench::Check("Longest frame among the spirits, in milliseconds",
               *std::max_element(times.begin() + start, times.end()) * 1000, 100);
  return bench::Finish();
}
