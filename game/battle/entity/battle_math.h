#pragma once

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <numbers>
#include <optional>

#include "engine/base/geometry.h"

// The small sums that every behaviour needs. Chance comes from the battle's one stream (lrand48).

// At least 0 and below 1.
inline float Uniform() {
  return static_cast<float>(lrand48() >> 7) * 0x1p-24f;
}
// At most so much more or less.
inline float Vary(float value, float variation) {
  return value + variation * (2 * Uniform() - 1);
}
inline bool FlipCoin() {
  return Uniform() > 0.5f;
}

// One of n things, all with the same chance; none when there are none.
//   if (const auto place = PickIndex(patterns_.size())) Start(patterns_[*place]);
inline std::optional<int> PickIndex(int n) {
  if (n < 1) return std::nullopt;
  return static_cast<int>(lrand48() % n);
}

// Without the fraction. What does not fit becomes the nearest integer that does.
inline int ToInt(float value) {
  if (std::isnan(value)) return 0;
  if (value >= 0x1p31f) return std::numeric_limits<int>::max();
  if (value <= -0x1p31f) return std::numeric_limits<int>::min();
  return static_cast<int>(value);
}

// a / b, or `whenZero`: times of a frame and values from data are often 0.
inline float Ratio(float a, float b, float whenZero) {
  return b == 0 ? whenZero : a / b;
}

// How much of a way, turn or growth is done: 0 to 1. What takes no time is done at once.
inline float Progress(float time, float duration) {
  return duration > 0 ? std::min(1.f, time / duration) : 1;
}

inline float Distance(engine::Vec2 a, engine::Vec2 b) {
  return std::hypot(b.x - a.x, b.y - a.y);
}
inline float SquaredDistance(engine::Vec2 a, engine::Vec2 b) {
  return (b.x - a.x) * (b.x - a.x) + (b.y - a.y) * (b.y - a.y);
}

inline float ToRadians(float degrees) {
  return degrees * (std::numbers::pi_v<float> / 180);
}
// The direction in which a rotation points: 0 is up, 90 right.
inline engine::Vec2 AngleToDirection(float degrees) {
  return {std::sin(ToRadians(degrees)), std::cos(ToRadians(degrees))};
}
// The rotation that points from one place to another; `whenThere` when both are one.
inline float AngleTo(engine::Vec2 from, engine::Vec2 to, float whenThere) {
  if (from == to) return whenThere;
  return 90 - std::atan2(to.y - from.y, to.x - from.x) * (180 / std::numbers::pi_v<float>);
}
// A vector turned clockwise, as nodes turn.
inline engine::Vec2 Turned(engine::Vec2 vector, float degrees) {
  const float s = std::sin(ToRadians(degrees)), c = std::cos(ToRadians(degrees));
  return {vector.x * c + vector.y * s, vector.y * c - vector.x * s};
}
