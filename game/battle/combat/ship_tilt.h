#pragma once

#include <string>

#include "game/app/noise.h"
#include "game/battle/entity/template_reader.h"

// How the ship leans when it is pulled aside: which step of which sequence its layout shows.
class ShipTilt {
 public:
  void Prepare(const TemplateReader& data, float x);
  // The ship's target and whether it falls. True when another sequence begins.
  bool Update(float targetX, bool falls, float dt);
  std::string GetSequence(bool isLeftOfMiddle) const;

  // How far the ship leans for a pull of 0 to 1.
  int GetCenterToSideSequenceStep(float level) const;

 private:
  // The a sequences lead into the tilt, the b sequences back.
  enum class State { kIdle, kFall, kLeftA, kRightA, kLeftB, kRightB };
  struct Pose {
    State state = State::kIdle;
    int step = 0;
    bool fastReturn = false;  // two steps at a time
  };

  float FadeForce(float dt);
  float RenewForce(float force, float targetX);
  Pose GetNextPose(float force) const;
  Pose GetNextLean(int aim, bool isSameSide, bool isPulled) const;

  float forceMin_ = 0, forceMax_ = 0, forceFadeTime_ = 0, newForceHurdle_ = 0;
  int forceFixFrames_ = 0;
  int toSideMin_ = 0, toSideMax_ = 0, toCenterMax_ = 0;

  SmoothFloat easedX_;
  float force_ = 0;  // what pulls the ship; to the right above 0
  float fadeTimer_ = 0;
  int framesSinceForce_ = 0;
  Pose pose_;
  float sequenceTimer_ = 0;
};
