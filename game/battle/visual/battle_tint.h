#pragma once

#include "engine/base/geometry.h"

// The colour that pain and frost leave on an entity's pictures for a moment.
class BattleTint {
 public:
  void ShowDamage();  // nothing while it is frozen
  void ShowFreeze(float seconds);

  bool IsOn() const { return state_ != State::kNone; }
  // The colour of this frame, white at the end. The frame of the hit shows it in full.
  engine::Color Step(float dt);

 private:
  enum class State { kNone, kDamaged, kFrozen };
  State state_ = State::kNone;
  float elapsed_ = 0, duration_ = 0;
};

// One colour seen through another.
engine::Color Multiply(engine::Color a, engine::Color b);
