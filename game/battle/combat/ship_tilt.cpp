/*
 * Turns the sideways motion of a target into the name of a layout sequence. An eased position runs
 * after the target, and the gap between the two is the pull. The pull is held, then faded, unless
 * a new one replaces it, and its strength chooses the next pose. Update takes that pose over when
 * its time has come, and GetSequence names it. Prepare comes first, since the limits are 0 until
 * then.
 */
#include "game/battle/combat/ship_tilt.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kStepTime = 1 / 30.f;

}  // namespace

void ShipTilt::Prepare(const TemplateReader& data, float x) {
  easedX_.SetSpeed(data.Number("trace_speed"));
  easedX_.SetGradient(data.Number("trace_gradient"));
  easedX_.SetCurValue(x);
  forceMin_ = data.Length("tilt_force_abs_min");
  forceMax_ = data.Length("tilt_force_abs_max");
  forceFadeTime_ = data.Number("tilt_force_attn_time");
  newForceHurdle_ = data.Number("new_tilt_force_limit_hurdle");
  forceFixFrames_ = data.Integer("tilt_force_fix_frame");
  toSideMin_ = data.Integer("center_to_side_step_min");
  toSideMax_ = data.Integer("center_to_side_step_max");
  toCenterMax_ = data.Integer("side_to_center_step_max");
}

int ShipTilt::GetCenterToSideSequenceStep(float level) const {
  return std::max(1, static_cast<int>(std::ceil(level * static_cast<float>(toSideMax_))));
}

bool ShipTilt::Update(float targetX, bool falls, float dt) {
  easedX_.SetTargetValue(targetX);
  easedX_.Update(dt);
  const float force = RenewForce(FadeForce(dt), targetX);
  const Pose next = falls ? Pose{State::kFall} : GetNextPose(force);

  sequenceTimer_ += dt;
  // Leaving idle and starting to fall need no wait; other steps stay for at least kStepTime.
  if (pose_.state != State::kIdle && !falls && sequenceTimer_ < kStepTime) return false;
  if (next.state == pose_.state && next.step == pose_.step) return false;
  pose_ = next;
  sequenceTimer_ = 0;
  return true;
}

// A pull holds for some frames, then fades.
float ShipTilt::FadeForce(float dt) {
  // The hold counts calls, not seconds. After it force_ stays as it was and only the result
  // shrinks: a force of 10 with a fade time of 0.5 gives 8 at 0.1. A fade time of 0 gives 0
  // without dividing.
  if (++framesSinceForce_ <= forceFixFrames_) return force_;
  fadeTimer_ += dt;
  return fadeTimer_ < forceFadeTime_ ? force_ * (1 - fadeTimer_ / forceFadeTime_) : 0;
}

// A stronger pull, or one to the other side, takes the place of the fading one.
float ShipTilt::RenewForce(float force, float targetX) {
  const float pull = targetX - easedX_.GetCurValue();
  if (std::abs(pull) < forceMax_ * newForceHurdle_) return force;
  // Compared with the faded force, so a weaker pull to the same side wins once the old one has
  // sunk below it.
  if (force * pull >= 0 && std::abs(pull) <= std::abs(force)) return force;
  fadeTimer_ = 0;
  framesSinceForce_ = 0;
  return force_ = pull;
}

ShipTilt::Pose ShipTilt::GetNextPose(float force) const {
  const bool isPulled = std::abs(force) > forceMin_;
  // With limits of 20 and 100 a force of 60 gives 0.5, and with toSideMax_ 9 the aim is step 5.
  // The lower bound on the divisor covers equal limits.
  const float level =
      isPulled ? std::min(1.f, (std::abs(force) - forceMin_) / std::max(forceMax_ - forceMin_, 1e-3f)) : 0;
  const int aim = GetCenterToSideSequenceStep(level);
  switch (pose_.state) {
    case State::kIdle:
      if (!isPulled || aim <= toSideMin_) return pose_;
      return {force > 0 ? State::kRightA : State::kLeftA, 1};
    case State::kLeftA: return GetNextLean(aim, force < 0, isPulled);
    case State::kRightA: return GetNextLean(aim, force > 0, isPulled);
    case State::kLeftB:
    case State::kRightB:
      // With toCenterMax_ 9 the way back shows 1, 2, 3 up to 9, or 1, 3, 5, 7, 9 when fast, and
      // then idle.
      if (pose_.step >= toCenterMax_) return {};
      return {pose_.state, pose_.step + (pose_.fastReturn ? 2 : 1), pose_.fastReturn};
    case State::kFall: break;
  }
  return pose_;
}

// Into the tilt as far as the ship is pulled, then back.
ShipTilt::Pose ShipTilt::GetNextLean(int aim, bool isSameSide, bool isPulled) const {
  const Pose further = {pose_.state, pose_.step + 1};
  // A lean once begun goes on to toSideMin_, even when the pull has gone.
  if (pose_.step < toSideMin_) return further;
  if (isPulled && isSameSide && pose_.step <= aim) return pose_.step < aim ? further : pose_;
  const bool isFast = isPulled && !isSameSide && aim == toSideMax_;
  return {pose_.state == State::kLeftA ? State::kLeftB : State::kRightB, 1, isFast};
}

std::string ShipTilt::GetSequence(bool isLeftOfMiddle) const {
  const char* way = "";
  switch (pose_.state) {
    case State::kIdle: return "idle";
    case State::kFall: return isLeftOfMiddle ? "fall_right" : "fall_left";
    case State::kLeftA: way = "left_a_"; break;
    case State::kRightA: way = "right_a_"; break;
    case State::kLeftB: way = "left_b_"; break;
    case State::kRightB: way = "right_b_"; break;
  }
  return way + std::string(pose_.step < 10 ? "0" : "") + std::to_string(pose_.step);
}
