#pragma once

#include "bench/balance/bot.h"
#include "tests/play/player.h"

namespace play {

// Lets a master fly a battle; or, to be hit, somebody who steers straight into what hurts.
class Pilot {
 public:
  explicit Pilot(Player& player);

  Fault Fly(float seconds);
  // Until that moment: "hit", "skill" (a spirit strikes), "champion" (one is there), "fall" (of the
  // champion), "phase" (the next one), "offer" (to go on) or "end".
  Fault FlyUntil(const std::string& moment, float limit);
  void SetReckless(bool reckless) { isReckless_ = reckless; }

 private:
  Fault Steer();

  Player& player_;
  Bot bot_;
  bool isReckless_ = false;
};

}  // namespace play
