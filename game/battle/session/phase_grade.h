#pragma once

#include "engine/base/geometry.h"

// How a phase went, when it ends.
struct PhaseCourse {
  float extraTime = 0;  // gauge time that no longer fitted
  float timeLeft = 0;   // of the gauge, less the time that it was empty
  bool wasHit = false;
};

// Adds what the phase is worth to the score, and shows its grade there.
void GradePhase(int phase, const PhaseCourse& course, engine::Vec2 at);
