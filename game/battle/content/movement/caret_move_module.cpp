/*
 * Works out a position that sweeps between two ends, with a hop and some noise in height; the
 * owner reads it through GetPos. Prepare reads the settings, Start fixes the ends and the
 * direction, and until then Update does nothing. Progress is kept as a phase from 0 to 1, so a new
 * duration changes the pace from there on without a jump. The nested controller listens for hits
 * and lends extra time to the duration while it is active.
 */
#include "game/battle/content/movement/caret_move_module.h"

#include <algorithm>
#include <limits>

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

namespace {

// From 0 to 1, slow at both ends.
float Ease(float phase) {
  // The logistic curve alone runs from about 0.076 to 0.924; the linear part makes up the rest, so
  // that phases 0 and 1 land exactly on the ends.
  constexpr float kReachesTheEnds = 0.075858176f;
  return 1 / (1 + std::exp(-5 * (phase - 0.5f))) + (2 * phase - 1) * kReachesTheEnds;
}

}  // namespace

void BattleCaretMoveModule::Prepare(const TemplateReader& data) {
  width_ = data.Length("side_move_dist");
  duration_ = data.Number("side_move_duration");
  minDuration_ = data.Number("min_side_move_duration", duration_);
  maxDuration_ = data.Number("max_side_move_duration", duration_ + std::numeric_limits<float>::epsilon());
  hop_ = data.Number("up_move");
  unrest_ = data.Number("up_move_var");
  // The controller registers for events only when this element is there; otherwise it hears no
  // hits and stays inactive.
  if (const TemplateReader slowdown = data.Child("variable_side_move_data")) slowdown_.Prepare(slowdown);
}

void BattleCaretMoveModule::Start(engine::Vec2 position, bool toLeft) {
  direction_ = toLeft ? kToA : kToB;
  phase_ = toLeft ? 1 : 0;
  position_ = position;
  startY_ = position.y;
  // Without a width the other end is the mirrored x: in a window 400 wide, 100 leads to 300.
  const float otherEnd = width_ <= 0 ? engine::GetWindowSize().width - position.x
                         : toLeft    ? position.x - width_
                                     : position.x + width_;
  aX_ = toLeft ? otherEnd : position.x;
  bX_ = toLeft ? position.x : otherEnd;
}

void BattleCaretMoveModule::Update(float dt) {
  if (direction_ == kNotStarted) return;
  clock_ += dt;
  slowdown_.Update(dt);
  const float duration = GetDuration();
  const float step = duration > 0 ? dt / duration : 0;
  phase_ += direction_ == kToB ? step : -step;
  if (phase_ < 0) direction_ = kToB;
  if (phase_ > 1) direction_ = kToA;
  // What goes beyond an end is dropped: 0.95 plus a step of 0.1 turns the sweep towards A and
  // leaves the phase at 1.
  phase_ = std::clamp(phase_, 0.f, 1.f);

  const float way = Ease(phase_);
  position_.x = aX_ + (bX_ - aX_) * way;
  position_.y = startY_ + hop_ * (1 - std::abs(2 * way - 1)) + Util::ComputePerlinNoise(clock_) * unrest_;
}

float BattleCaretMoveModule::GetDuration() const {
  // The least and most durations bind only while a hit still has effect.
  if (!slowdown_.IsActive()) return duration_;
  const float duration = duration_ + slowdown_.GetCurrentVariableSideMoveDuration();
  return std::max(minDuration_, std::min(maxDuration_, duration));
}

void BattleCaretMoveModule::ResetPosition(float x, float y) {
  position_ = {x, y};
  phase_ = std::clamp(Ratio(x - aX_, bX_ - aX_, 0.5f), 0.f, 1.f);
}

void BattleCaretMoveModule::VariableSideMoveController::Prepare(const TemplateReader& data) {
  extraForHit_ = data.Number("var_duration_factor_on_damaged");
  damageCutLine_ = data.Integer("damage_cut_line");
  restoreDelay_ = data.Number("restore_delay_duration_after_damaged");
  restoreDuration_ = data.Number("restore_duration");
  GetEntity()->RegisterEventHandler(this);
}

void BattleCaretMoveModule::VariableSideMoveController::HandleBattleEntityEvent(
    BattleEntity*, const BattleEntityEventData& event) {
  const auto* damaged = event.As<Damaged>();
  if (!damaged || damaged->damage <= damageCutLine_) return;
  constexpr float kMost = std::numeric_limits<float>::max();
  // What remains of earlier hits must be read before the timers start anew. If an extra of 2 is
  // half restored, 1 is left, and another hit worth 2 makes it 3.
  extra_ = std::clamp(GetCurrentVariableSideMoveDuration() + extraForHit_, -kMost, kMost);
  isActive_ = true;
  delayLeft_ = restoreDelay_;
  restoreLeft_ = restoreDuration_;
}

void BattleCaretMoveModule::VariableSideMoveController::Update(float dt) {
  if (!isActive_) return;
  // During the delay restoreLeft_ stands still, so the extra time stays whole; afterwards it
  // shrinks evenly to nothing.
  if (delayLeft_ > 0) {
    delayLeft_ -= dt;
    return;
  }
  restoreLeft_ -= dt;
  isActive_ = restoreLeft_ > 0;
}

float BattleCaretMoveModule::VariableSideMoveController::GetCurrentVariableSideMoveDuration() const {
  return isActive_ ? Ratio(restoreLeft_, restoreDuration_, 1) * extra_ : 0;
}
