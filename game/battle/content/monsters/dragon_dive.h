#pragma once

#include "game/battle/entity/template_reader.h"

// How dragons fall upon the ship, and climb home.
class DragonDive {
 public:
  void Prepare(const TemplateReader& data);
  void BeginFall() { fallSpeed_ = fallInitSpeed_; }
  void BeginClimb() { climbSpeed_ = climbInitSpeed_; }

  // The next height
  float Fall(float y, float dt);
  float Climb(float y, float homeY, float dt, float leastStep = 0);
  bool IsAtBottom(float y) const { return y <= bottomY_; }

  float preparation = 0;  // seconds between the announcement and the fall

 private:
  float bottomY_ = 0;
  float fallInitSpeed_ = 0, fallAcceleration_ = 0, fallSpeed_ = 0;
  float climbInitSpeed_ = 0, climbAcceleration_ = 0, climbSpeed_ = 0;
};
