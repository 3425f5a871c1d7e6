// Somebody who has everything walks through the pages of his collection, on a window of 720 x 1280 pixels:
// no page, tab or new order may take longer than a blink, a long list no more than a short one, and whoever
// comes often finds the game as light as before.
#include <algorithm>
#include <vector>

#include "bench/bench.h"
#include "engine/base/director.h"
#include "game/data/user_data.h"
#include "game/ui/ui_manager.h"
#include "tests/play/script.h"

namespace {

// Opens pages of a rich collection and measures frame times, draw calls and memory. main first
// walks through scripts with every frame drawn, then goes round all these pages twenty times, and
// at last compares a long list with a short one. The steps hand on a play::Fault, where an empty
// one means success; the first other one stops the walks and rounds, and main prints it and
// returns 1 before any check. The comparison must come last, since it takes most of the magic
// stones away.
constexpr UiId kPages[] = {UiId::kSpiritMainUi,
                           UiId::kSpiritPageUi,
                           UiId::kCardPageSelectUi,
                           UiId::kCardPageListListUi,
                           UiId::kCardPagePromotionListUi,
                           UiId::kCardSynthesisReadyUi,
                           UiId::kCardRandomSelectUi,
                           UiId::kCardAwakeningUi,
                           UiId::kEmblemPageUi,
                           UiId::kSpiritCombinationSelectionUi,
                           UiId::kSpiritCombinationListUi,
                           UiId::kMagicStonePageUi,
                           UiId::kMagicStoneEquipUi,
                           UiId::kMagicStoneInventoryUi,
                           UiId::kIllustratedMagicStoneBookUi,
                           UiId::kMagicStoneSynthesisReadyUi};

play::Fault Walk(play::Player& player) {
  constexpr std::pair<UiId, const char*> kWalks[] = {{UiId::kSpiritMainUi, "collection"},
                                                     {UiId::kMagicStonePageUi, "magic_stones"}};
  for (const auto& [page, walk] : kWalks) {
    // Each script starts from its own page, whatever page the walk before has ended on.
    UiManager::Get()->SetActiveUi(page);
    play::Fault fault = play::RunScript(player, std::string("tests/play/") + walk + ".steps");
    if (!fault.empty()) return fault;
  }
  return "";
}

// Of the list of all magic stones, at rest, with all its drawing.
double GetFrameOfStones(play::Player& player) {
  UiManager::Get()->SetActiveUi(UiId::kMagicStoneInventoryUi);
  // A second for the page to open and settle, so that only the list at rest is measured.
  player.Run(1);
  // The fastest of 240 frames, which are four seconds of the game.
  return bench::Measure([&] { player.Run(1 / 60.f); }, 240);
}

// Keeps the first stones of the list and removes the others by way of a server reply with one "dr"
// entry for each. With 500 stones and a count of 20 it holds 480 entries. The reply is applied
// only after the loop, because it changes the list that the loop walks through.
void KeepMagicStones(size_t count) {
  std::string operations;
  for (const MagicStoneData& stone : Me().GetMagicStoneDataList()) {
    if (count > 0) {
      --count;
      continue;
    }
    operations += (operations.empty() ? "" : ",") + std::string(R"({"dr":{"tn":"tbl_magicstone","k":)") +
                  std::to_string(stone.no) + "}}";
  }
  rapidjson::Document document;
  document.Parse(("[" + operations + "]").c_str());
  Me().SyncFromServer(document);
}

// Raises mostDrawCalls and never lowers it, so over all rounds it keeps the worst page. The count
// is read after half a second, when the page has come to rest.
play::Fault VisitAllPages(play::Player& player, int& mostDrawCalls) {
  for (const UiId page : kPages) {
    UiManager::Get()->SetActiveUi(page);
    if (play::Fault fault = player.Run(0.5f); !fault.empty()) return fault;
    mostDrawCalls = std::max(mostDrawCalls, engine::Director::Get().GetDrawCallCount());
  }
  return "";
}

}  // namespace

int main() {
  auto player = play::Player::Begin({.width = 720,
                                     .height = 1280,
                                     .resourceFolder = host::GetProgramFolder() + "../content",
                                     .collector = true,
                                     .page = "SpiritMainUi"});
  if (!player) return 1;
  // The walk is to show what a player waits for, so its frame times must include the drawing.
  player->DrawEveryFrame();
  play::Fault fault = player->StartGame();
  if (fault.empty()) fault = player->WaitToSee("SpiritMainUi", 60);
  // Frame times up to here belong to the start of the game and are left out of the longest one.
  const size_t start = player->GetFrameTimes().size();
  if (fault.empty()) fault = Walk(*player);
  const double longest = fault.empty() ? *std::max_element(player->GetFrameTimes().begin() + start,
                                                           player->GetFrameTimes().end())
                                       : 0;

  player->DrawEveryFrame(false);
  double afterThree = 0;
  int mostDrawCalls = 0;
  for (int round = 1; round <= 20 && fault.empty(); ++round) {
    fault = VisitAllPages(*player, mostDrawCalls);
    // The first rounds may still fill caches. What grows in the 17 rounds after them, 272 visits
    // to a page, comes from visiting again and again.
    if (round == 3) afterThree = bench::GetUsedMegabytes();
  }
  if (!fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  bench::Check("Longest frame in the collection, in milliseconds", longest * 1000, 100);
  bench::Check("Draw calls of a page at rest", mostDrawCalls, 90);
  bench::Check("Growth from the third to the twentieth round, in megabytes",
               bench::GetUsedMegabytes() - afterThree, 5);
  player->DrawEveryFrame();
  // Measured before the stones are taken away, since nothing brings them back.
  const double many = GetFrameOfStones(*player);
  // Leaves the list while its stones go, so that the second measurement opens it anew.
  UiManager::Get()->BackToBeforeUi();
  player->Run(1);
  KeepMagicStones(20);
  // There are 25 times as many stones, but a frame may take only a fifth longer.
  bench::Check("Frame of a list of 500 magic stones, times that of 20", many / GetFrameOfStones(*player),
               1.2);
  return bench::Finish();
}
