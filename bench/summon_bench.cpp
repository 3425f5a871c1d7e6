// Summoning on a window of 720 x 1280 pixels: how long the player waits, for a frame and for his spirits, and
// what a hundred summons leave in memory.
#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "bench/bench.h"
#include "game/ui/ui_manager.h"
#include "tests/play/player.h"
#include "tests/play/screen_view.h"

namespace {

using play::Fault;

bool IsSummoning() {
  return UiManager::Get()->GetUi(UiId::kGachaDecoUi) != nullptr;
}

// From the page to the page again, past everything that came.
Fault Summon(play::Player& player, const std::string& button, const std::string& answer) {
  for (const std::string& name : {button, answer, std::string("skip_btn")}) {
    if (Fault fault = player.Tap(name); !fault.empty()) return fault;
  }
  while (IsSummoning()) {
    const bool isBoard = UiManager::Get()->IsUiVisible(UiId::kGetNewConsecutiveSummonDecoUi);
    Fault fault = isBoard ? player.Tap("btn_close", 60) : player.TapAt({320, 500});
    if (fault.empty()) fault = player.Run(0.1f);
    if (!fault.empty()) return fault;
  }
  return player.WaitToSee("spirit_stone_summon_btn");
}

Fault Measure(play::Player& player) {
  if (Fault fault = player.StartGame(); !fault.empty()) return fault;
  if (Fault fault = player.GoHome(); !fault.empty()) return fault;
  const std::vector<float>& times = player.GetFrameTimes();
  const auto getLongest = [&times](size_t begin) {
    return *std::max_element(times.begin() + static_cast<long>(begin), times.end()) * 1000;
  };

  const auto summon = [&](bool isSeries) {
    return isSeries ? Summon(player, "consecutive_spirit_stone_summon_btn", "two_label_box_btn_1_conn")
                    : Summon(player, "spirit_stone_summon_btn", "two_label_box_btn_1_conn");
  };

  player.DrawEveryFrame();
  size_t begin = times.size();
  if (Fault fault = player.Tap("menu4_btn_conn"); !fault.empty()) return fault;
  if (Fault fault = player.Run(1); !fault.empty()) return fault;
  bench::Check("Longest frame while the page opens, in milliseconds", getLongest(begin), 100);
  for (bool isSeries : {false, true}) {
    begin = times.size();
    if (Fault fault = summon(isSeries); !fault.empty()) return fault;
    bench::Check(isSeries ? "Longest frame of twelve summons, in milliseconds"
                          : "Longest frame of a summon, in milliseconds",
                 getLongest(begin), 100);
  }

  player.DrawEveryFrame(false);  // it would take minutes
  double megabytes = 0;
  for (int i = 1; i <= 100; ++i) {
    if (Fault fault = summon(i % 2 == 0); !fault.empty()) return fault;
    if (i == 10) megabytes = bench::GetUsedMegabytes();
  }
  bench::Check("Megabytes more after 100 summons than after 10", bench::GetUsedMegabytes() - megabytes, 5);
  return "";
}

}  // namespace

int main() {
  auto player = play::Player::Begin({.width = 720,
                                     .height = 1280,
                                     .resourceFolder = host::GetProgramFolder() + "../content",
                                     .collector = true});
  if (!player) return 1;
  if (const Fault fault = Measure(*player); !fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  return bench::Finish();
}
