#pragma once

#include "tests/play/player.h"

namespace play {

// Flies a battle with one finger, as somebody would who knows how: below monsters, towards what falls, away
// from what hurts. Or, to be hit, straight into it.
class Pilot {
 public:
  explicit Pilot(Player& player) : player_(player) {}

  Fault Fly(float seconds);
  // Until that moment: "hit", "skill" (a spirit strikes), "champion" (one is there), "fall" (of the
  // champion), "phase" (the next one), "offer" (to go on) or "end".
  Fault FlyUntil(const std::string& moment, float limit);
  void SetReckless(bool reckless) { isReckless_ = reckless; }

 private:
  Fault Steer();
  float ChoosePlace() const;
  float Rate(engine::Vec2 place) const;

  Player& player_;
  bool isReckless_ = false;
  engine::Vec2 finger_;
};

}  // namespace play
