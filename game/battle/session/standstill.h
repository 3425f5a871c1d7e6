#pragma once

#include <array>

#include "engine/scene/action_manager.h"

// While the battle waits for the player, whatever moves or sounds by itself stands still, too: actions and
// sequences of both clocks, particles, streaks and effects. What begins afterwards, like a panel, moves.
class Standstill {
 public:
  Standstill() = default;
  Standstill(const Standstill&) = delete;
  Standstill& operator=(const Standstill&) = delete;
  ~Standstill() { Set(false); }  // what outlives the battle goes on

  void Set(bool stopped);

 private:
  bool stopped_ = false;
  std::array<Ref<engine::ActionManager::PausedSet>, 2> paused_;  // by clock
};
