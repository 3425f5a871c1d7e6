#pragma once

#include "game/battle/slow_motion_params.h"

// Lets the whole battle run slowly for a moment: the land turns black, time almost stops, and comes back.
class SlowMotionAgent {
 public:
  SlowMotionAgent() = default;
  SlowMotionAgent(const SlowMotionAgent&) = delete;
  SlowMotionAgent& operator=(const SlowMotionAgent&) = delete;
  ~SlowMotionAgent();

  void Start(const BattleSlowMotionParams& params);  // nothing while one runs
  void Update(float dt);                             // the frame's time, already slowed
  float GetTimeScale() const { return timeScale_; }  // that of this frame
  static void ResetTimeScale();

 private:
  // The time scale and how black the land is at a moment.
  struct Moment {
    float timeScale, blackout;
  };
  Moment GetMoment() const;
  float GetDuration() const;
  void End();

  bool runs_ = false;
  BattleSlowMotionParams params_;
  float elapsed_ = 0;  // real time
  float timeScale_ = 1;
};
