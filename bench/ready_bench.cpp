// The way of somebody with 300 friends from the home page past the bosses and the stages into a battle and
// back, past its result, on a window of 720 x 1280 pixels: how long he waits for a frame at most.
#include <algorithm>
#include <string>
#include <vector>

#include "bench/bench.h"
#include "tests/play/player.h"

// Taps its way from the home page through the boss and stage pages into a battle, leaves it by the
// pause menu and returns home, then looks for the longest frame in two stretches of that way. The
// stretches are marked by positions in the player's list of frame times, noted as the way is
// flown. Any fault ends the way at once and the program returns 1 without a check.
int main() {
  auto player = play::Player::Begin({.width = 720,
                                     .height = 1280,
                                     .resourceFolder = host::GetProgramFolder() + "../content",
                                     .collector = true});
  if (!player) return 1;
  player->DrawEveryFrame();
  // Positions in the list rather than iterators, because the list grows with every frame and may
  // move in memory.
  size_t begin = 0, battle = 0, end = 0;
  const auto fly = [&]() -> play::Fault {
    using play::Fault;
    // Each step hands back its fault and the next runs only if it is empty, so a button that
    // cannot be tapped is named by the step that failed.
    if (Fault fault = player->StartGame(); !fault.empty()) return fault;
    if (Fault fault = player->GoHome(); !fault.empty()) return fault;
    begin = player->GetFrameTimes().size();
    for (const char* button :
         {"boss_btn", "BossBattlePageUi/enter_btn_conn#8", "btn_reselect_episode",
          "BossBattlePageUi/ExitBtnSelector", "today_battle_btn", "btn_reselect_episode",
          "btn_enter_stage_dungeon", "exit_btn_in_stage_phase_conn", "btn_close_in_general_battle_selection",
          "game_start_btn", "btn_reselect_episode", "btn_enter_episode_one", "single_play_btn",
          "game_start_phase1_btn_conn"}) {
      if (Fault fault = player->Tap(button); !fault.empty()) return fault;
      if (Fault fault = player->Run(0.5f); !fault.empty()) return fault;
    }
    if (Fault fault = player->WaitToLose("GameReadyRoomUi"); !fault.empty()) return fault;
    // The first stretch ends once the ready room has gone. The frames from here to the lobby, with
    // the battle in them, belong to neither check.
    battle = player->GetFrameTimes().size();

    if (Fault fault = player->WaitForScene("battle", 60); !fault.empty()) return fault;
    for (const char* button : {"pause_btn_conn", "goto_menu_btn_conn"}) {
      if (Fault fault = player->Run(0.5f); !fault.empty()) return fault;
      if (Fault fault = player->Tap(button); !fault.empty()) return fault;
    }
    if (Fault fault = player->WaitForScene("lobby", 60); !fault.empty()) return fault;
    end = player->GetFrameTimes().size();
    // These last frames come after the end mark and are part of the second stretch.
    return player->GoHome();
  };
  if (const play::Fault fault = fly(); !fault.empty()) {
    std::fprintf(stderr, "%s\n", fault.c_str());
    return 1;
  }
  // The times are in seconds, so a frame of 0.1 comes to the limit of 100 milliseconds.
  const std::vector<float>& times = player->GetFrameTimes();
  bench::Check("Longest frame from the home page into a battle, in milliseconds",
               *std::max_element(times.begin() + begin, times.begin() + battle) * 1000, 100);
  bench::Check("Longest frame from the lobby past the result to the home page, in milliseconds",
               *std::max_element(times.begin() + end, times.end()) * 1000, 100);
  return bench::Finish();
}
