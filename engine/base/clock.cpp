/*
 * Tells the time as seconds, milliseconds or local calendar fields, from the system clock or from
 * one atomic count of microseconds that replaces it while set.
 */
#include "engine/base/clock.h"

#include <atomic>
#include <chrono>
#include <ctime>

namespace engine {
namespace {

// Marks that no time is fixed, which leaves 0 usable as a fixed time.
constexpr int64_t kRealClock = INT64_MIN;
std::atomic<int64_t> fixedMicroseconds = kRealClock;

}  // namespace

int64_t GetWallClock() {
  return GetWallClockMilliseconds() / 1000;
}

int64_t GetWallClockMilliseconds() {
  int64_t fixed = fixedMicroseconds;
  if (fixed != kRealClock) return fixed / 1000;
  auto now = std::chrono::system_clock::now().time_since_epoch();
  return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

LocalDay GetLocalDay(int64_t wallClock) {
  time_t seconds = wallClock;
  tm local{};
  localtime_r(&seconds, &local);
  return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour,
          local.tm_min,         local.tm_sec,     local.tm_wday, local.tm_yday};
}

void SetWallClock(int64_t seconds) {
  fixedMicroseconds = seconds * 1'000'000;
}

void AdvanceWallClock(double seconds) {
  // Adding 0.5 rounds to the nearest microsecond: 1/60 s is 16666.67 and adds 16667.
  if (fixedMicroseconds != kRealClock) fixedMicroseconds += static_cast<int64_t>(seconds * 1e6 + 0.5);
}

void UseRealWallClock() {
  fixedMicroseconds = kRealClock;
}

}  // namespace engine
