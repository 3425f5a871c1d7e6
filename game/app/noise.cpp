/*
 * Computes a fading noise value for bursts and a smoothed value that approaches a target.
 */
#include "game/app/noise.h"

#include <cmath>
#include <cstdlib>

void Noise1DGenerator::Trigger() {
  running = true;
  elapsed = 0;
}

void Noise1DGenerator::Update(float dt) {
  value = 0;
  if (running && elapsed < duration) {
    time += dt;
    UpdateSineNoise(time);
    elapsed += dt;
  } else {
    running = false;
    currentAmplitude = 0;
  }
}

void Noise1DGenerator::UpdateSineNoise(float clock) {
  float angle = clock * frequency;
  // Scales the random number to the range -1 to 1.
  float jitter = static_cast<float>(lrand48()) * 0x1p-30f - 1;
  // Fading out, 0.5 s into a burst of 2 s gives 0.75; fading in gives 0.25.
  float envelope = mode == kFadeOut ? 1 - elapsed / duration : mode == kFadeIn ? elapsed / duration : 0;
  currentAmplitude = envelope * amplitude;
  value = (std::sin(angle) + std::cos(angle / 1.5f - jitter)) * currentAmplitude;
}

void SmoothFloat::Update(float dt) {
  if (gradient_ <= 0) {
    current_ = target_;
    return;
  }
  // With gradient 2 and speed 1 half the distance is left after one second, whether in one step or
  // in two of 0.5 s.
  current_ += (target_ - current_) * (1 - std::pow(1 / gradient_, dt * speed_));
}
