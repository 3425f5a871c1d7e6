// Somebody who has everything walks through the pages of his collection, on a window of 720 x 1280 pixels:
// no page, tab or new order may take longer than a blink.
#include <algorithm>
#include <vector>

#include "bench/bench.h"
#include "game/ui/ui_manager.h"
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
  constexpr std::pair<UiId, const char*> kWalks[] = {{UiId::kSpiritMainUi, "spirits"},
                                                     {UiId::kEmblemPageUi, "emblems"},
                                                     {UiId::kCardSynthesisReadyUi, "synthesis"}};
  for (const auto& [page, walk] : kWalks) {
    if (!fault.empty()) break;
    UiManager::Get()->SetActiveUi(page);
    fault = play::RunScript(*player, std::string("tests/play/") + walk + ".steps");
  }
  if (!fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  const std::vector<float>& times = player->GetFrameTimes();
  bench::Check("Longest frame in the collection, in milliseconds",
               *std::max_element(times.begin() + start, times.end()) * 1000, 100);
  return bench::Finish();
}
