/*
 * Keeps one timed tint, which Step turns into a colour frame by frame: damage fades to white,
 * frost stays even. A new call restarts the time, and frost replaces damage.
 */
#include "game/battle/visual/battle_tint.h"

namespace {

constexpr engine::Color kDamage{177, 77, 77}, kFreeze{133, 133, 177};
constexpr float kDamageSeconds = 0.05f;

uint8_t Fade(uint8_t from, float progress) {
  // Halfway, 177 becomes 216.
  return static_cast<uint8_t>(from + (255 - from) * progress);
}

}  // namespace

void BattleTint::ShowDamage() {
  if (state_ == State::kFrozen) return;
  state_ = State::kDamaged;
  elapsed_ = 0;
  duration_ = kDamageSeconds;
}

void BattleTint::ShowFreeze(float seconds) {
  state_ = State::kFrozen;
  elapsed_ = 0;
  duration_ = seconds;
}

engine::Color BattleTint::Step(float dt) {
  if (elapsed_ >= duration_) state_ = State::kNone;
  if (state_ == State::kNone) return {};
  const float progress = elapsed_ / duration_;
  // Added after the progress is taken, so the first step has the full colour. At 0.03 seconds a
  // frame, damage shows progress 0, then 0.6, then white.
  elapsed_ += dt;
  if (state_ == State::kFrozen) return kFreeze;
  return {Fade(kDamage.r, progress), Fade(kDamage.g, progress), Fade(kDamage.b, progress)};
}

engine::Color Multiply(engine::Color a, engine::Color b) {
  // 255 leaves the other value as it is; 177 with 133 gives 92.
  const auto multiply = [](int x, int y) { return static_cast<uint8_t>(x * y / 255); };
  return {multiply(a.r, b.r), multiply(a.g, b.g), multiply(a.b, b.b)};
}
