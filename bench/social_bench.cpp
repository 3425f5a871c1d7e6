// Somebody with 300 friends visits his neighbours on a window of 720 x 1280 pixels: how long he waits for a
// frame, how far a fling carries him, and what twenty visits leave in memory.
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "bench/bench.h"
#include "engine/base/director.h"
#include "engine/input/scroll_view.h"
#include "engine/scene/scene.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/social/friend_list_button_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_manager.h"
#include "tests/play/player.h"
#include "tests/play/screen_view.h"

namespace {

using play::Fault;

// Opens the pages listed here one after another, first to find the longest frame and later twenty
// times over to see whether memory grows. In between, the same drag is done on the friends' list
// and on a bare scroll view, and the distances are compared. Measure runs the parts in this order
// on one player, with drawing of every frame switched off after the first. Each part passes on the
// first fault it meets.
constexpr UiId kPages[] = {UiId::kLetterPageUi,           UiId::kQuestPageUi,
                           UiId::kFriendPageMainUi,       UiId::kFriendKakaoPageUi,
                           UiId::kFriendListPageUi,       UiId::kFriendRecvInvitePageUi,
                           UiId::kFriendFindFriendPageUi, UiId::kLeagueRankingUi};

// Waits until no request is open and then runs another 0.7 seconds, so that the page can take in
// the answers before the next step.
Fault Visit(play::Player& player, UiId page) {
  UiManager::Get()->SetActiveUi(page);
  const auto hasAnswers = [] { return !ServerCommunicator::Get()->IsWaitingResponse(); };
  if (Fault fault = player.WaitFor(hasAnswers, "answers"); !fault.empty()) return fault;
  return player.Run(0.7f);
}

// Where the friends' rows stand that can be seen.
std::map<std::string, float> GetRows(const engine::Node& node) {
  std::map<std::string, float> rows;
  for (const auto& child : node.GetChildren()) {
    const auto* row = dynamic_cast<const FriendListButtonUi*>(child.get());
    if (row) rows[row->GetFriendId()] = row->GetBoxInWindow().y;
    // Goes down the whole tree. merge leaves an entry that is already there, so if a friend's id
    // turns up twice, the one found first counts.
    rows.merge(GetRows(*child));
  }
  return rows;
}

// How far the content goes on until it stands still. `getStep` tells how far since it was asked before.
template <class Step>
float Fling(play::Player& player, Fault& fault, Step getStep) {
  float distance = 0;
  // The result is dropped on purpose: this call only sets the point from which the next one
  // measures.
  getStep();
  if (fault.empty()) fault = player.Drag({360, 400}, {360, 900}, 0.1f);
  // Ends after 600 frames, or ten seconds of game time, which has to be enough for the content to
  // come to rest.
  for (int frame = 0; frame < 600 && fault.empty(); ++frame) {
    distance += getStep();
    fault = player.Run(1 / 60.f);
  }
  return distance;
}

Fault MeasureFling(play::Player& player) {
  if (Fault fault = Visit(player, UiId::kFriendListPageUi); !fault.empty()) return fault;
  Fault fault;
  BaseUi* page = UiManager::Get()->GetUi(UiId::kFriendListPageUi);
  std::map<std::string, float> rows;
  const float friends = Fling(player, fault, [&] {
    // Compares the rows of this frame with those of the last and takes the first friend seen in
    // both: a row that went from 400 to 430 gives a step of 30. Going by the friend's id keeps the
    // step right while rows come and go at the edges. With no friend in both, the step is 0.
    const std::map<std::string, float> before = std::exchange(rows, GetRows(*page));
    for (const auto& [id, y] : before) {
      if (rows.contains(id)) return rows[id] - y;
    }
    return 0.f;
  });

  const auto container = MakeRef<engine::Node>();
  const auto view = engine::ScrollView::create({720, 900}, container.get());
  // As tall as 300 rows of 150 each, 45,000 in all, so the fling has a long way to run.
  view->SetScrollContentSize({720, 300 * 150});
  view->SetContentOffset(view->GetMinimumOffset());
  engine::Director::Get().GetRunningScene()->AppendChild(view.get(), 9000);
  // The view does not start at 0, but the first call in Fling replaces this value and its result
  // is dropped, so the starting offset is not counted as distance.
  float offset = 0;
  const float plain = Fling(player, fault, [&] {
    return view->GetContentOffset().y - std::exchange(offset, view->GetContentOffset().y);
  });
  // Taken off the scene again, so that the visits that follow do not carry it along.
  view->DetachFromParent();
  // If the list moves 950 where the plain view moves 1,000, it swallows 100 - 95 = 5 percent.
  bench::Check("Part of a fling that the friends' list swallows, in percent", 100 - friends / plain * 100, 5);
  return fault;
}

Fault Measure(play::Player& player) {
  if (Fault fault = player.StartGame(); !fault.empty()) return fault;
  if (Fault fault = player.GoHome(); !fault.empty()) return fault;
  player.DrawEveryFrame();
  // Leaves out the frames on the way home, which were run before the first page opens.
  const size_t begin = player.GetFrameTimes().size();
  for (UiId page : kPages) {
    if (Fault fault = Visit(player, page); !fault.empty()) return fault;
  }
  const std::vector<float>& times = player.GetFrameTimes();
  bench::Check("Longest frame while a page opens, in milliseconds",
               *std::max_element(times.begin() + static_cast<long>(begin), times.end()) * 1000, 100);
  player.DrawEveryFrame(false);  // it would take minutes
  if (Fault fault = MeasureFling(player); !fault.empty()) return fault;

  double megabytes = 0;
  for (int round = 1; round <= 20; ++round) {
    for (UiId page : kPages) {
      if (Fault fault = Visit(player, page); !fault.empty()) return fault;
    }
    // By the third round each page has been opened several times, so what they keep for good is
    // already in this number.
    if (round == 3) megabytes = bench::GetUsedMegabytes();
  }
  bench::Check("Megabytes more after 20 visits than after 3", bench::GetUsedMegabytes() - megabytes, 5);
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
