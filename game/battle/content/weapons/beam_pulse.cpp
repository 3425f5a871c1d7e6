/*
 * Turns the time passed into the thickness and tremor of a beam. The noise begins once, with the
 * active time, and is set to last as long.
 */
#include "game/battle/content/weapons/beam_pulse.h"

#include <utility>

#include "game/battle/entity/battle_math.h"

void BeamPulse::Prepare(const TemplateReader& data, bool flickers) {
  chargeTime_ = data.Number("charge_time");
  activeTime_ = data.Number("active_time");
  flickers_ = flickers;
  noise_.frequency = 0.1f;
  noise_.amplitude = 1;
  noise_.duration = activeTime_;
}

void BeamPulse::Update(float dt) {
  elapsed_ += dt;
  if (elapsed_ <= chargeTime_ || IsOver()) return;
  if (!std::exchange(isActive_, true)) noise_.Trigger();
  noise_.Update(dt);
}

float BeamPulse::GetThickness() const {
  if (!isActive_) {
    const float charge = Progress(elapsed_, chargeTime_);
    // Squared, so that it grows slowly at first: a quarter at half the charge time.
    return charge * charge;
  }
  if (flickers_) return (std::sqrt(noise_.currentAmplitude) + noise_.value) / 2;
  return 1 - Progress(elapsed_ - chargeTime_, activeTime_);
}

float BeamPulse::GetTremor() const {
  // Drawn anew at each call, between -1 and 1 before it is scaled.
  return (2 * Uniform() - 1) * noise_.value * std::sqrt(noise_.currentAmplitude);
}
