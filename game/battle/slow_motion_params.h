#pragma once

// One slow-down of the battle: how slow, and the seconds of its five parts.
struct BattleSlowMotionParams {
  float d_time_multiplier = 0;  // the time scale in its middle
  float waiting_time = 0;
  float increase_time = 0;
  float maintain_time = 0;
  float decrease_time = 0;
  float finalize_time = 0;
};
