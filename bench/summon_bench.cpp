// Summoning on a window of 720 x 1280 pixels: how long the player waits, for a frame and for his spirits, and
// what a hundred summons leave in memory.
#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "bench/bench.h"
#include "engine/layout/timeline_manager.h"
#include "game/ui/ui_manager.h"
#include "server/rules/collector.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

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

// Seconds from the server's answer until all is seen: the spirit lies open, or the board can be closed.
Fault MeasureWait(play::Player& player, bool isSeries, bool skips, double& seconds) {
  const UiId result = isSeries ? UiId::kGetNewConsecutiveSummonDecoUi : UiId::kGetNewCardDecoUi;
  const auto isSeen = [result] {
    return UiManager::Get()->IsUiVisible(result) &&
           UiManager::Get()->GetAnimationManager(result)->GetRunningSequence().empty();
  };
  Fault fault = player.Tap(isSeries ? "consecutive_spirit_stone_summon_btn" : "point_summon_btn");
  if (fault.empty()) fault = player.Tap("two_label_box_btn_1_conn");
  if (fault.empty()) fault = player.WaitFor(IsSummoning, "the answer");
  const double begin = player.GetTime();
  if (fault.empty() && skips) fault = player.Tap("skip_btn");
  // A gift comes instead of a spirit now and then.
  while (fault.empty() && !isSeen() && !UiManager::Get()->IsUiVisible(UiId::kGetNewItemDecoUi)) {
    fault = player.Run(0.02f);
  }
  if (isSeen()) seconds = std::min(seconds, player.GetTime() - begin);
  while (fault.empty() && IsSummoning()) {
    fault = isSeries ? player.Tap("btn_close") : player.TapAt({320, 500});
    if (fault.empty()) fault = player.Run(0.1f);
  }
  return fault;
}

// The reveal climbs with the grade, so the shortest of several waits is that for grade 1.
Fault MeasureWaits(play::Player& player) {
  constexpr int kSpirits = 8;
  const struct {
    const char* name;
    bool isSeries, skips;
    double limit;
  } waits[] = {{"Seconds until a spirit of grade 1 lies open", false, false, 5},
               {"The same for who skips the summon", false, true, 2},
               {"Seconds until the board of twelve can be closed", true, false, 6},
               {"The same for who skips the summon", true, true, 3.5}};
  for (const auto& wait : waits) {
    double seconds = 100;
    for (int i = 0; i < (wait.isSeries ? 1 : kSpirits); ++i) {
      if (Fault fault = MeasureWait(player, wait.isSeries, wait.skips, seconds); !fault.empty()) return fault;
    }
    bench::Check(wait.name, seconds, wait.limit);
  }
  return "";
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
  if (Fault fault = MeasureWaits(player); !fault.empty()) return fault;
  double megabytes = 0;
  for (int i = 1; i <= 100; ++i) {
    if (Fault fault = summon(i % 2 == 0); !fault.empty()) return fault;
    if (i == 10) megabytes = bench::GetUsedMegabytes();
  }
  // New spirits fill one more page of pictures, of 4 MB.
  bench::Check("Megabytes more after 100 summons than after 10", bench::GetUsedMegabytes() - megabytes, 6);
  return "";
}

}  // namespace

int main() {
  const auto collect = [](loopback::Game& game, loopback::Player& me) {
    MakeCollector(game, me);
    me.One("tbl_balance").Set("summon_point", 100'000);
  };
  play::World world({.todayCards = 0}, collect, {.width = 720, .height = 1280});
  auto& player = world.player;
  if (const Fault fault = Measure(*player); !fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  return bench::Finish();
}
