#pragma once

#include <cstdint>

namespace engine {

// The wall clock that all game code reads.
int64_t GetWallClock();  // seconds since 1970
int64_t GetWallClockMilliseconds();
struct LocalDay {
  int year, month, day, hour, minute, second, dayOfWeek /* 0 is Sunday */, dayOfYear /* from 0 */;
};
LocalDay GetLocalDay(int64_t wallClock);

// Tests fix the clock; it then moves only with SetWallClock and the director's virtual frames.
void SetWallClock(int64_t seconds);
void AdvanceWallClock(double seconds);  // nothing happens on a real clock
void UseRealWallClock();

}  // namespace engine
