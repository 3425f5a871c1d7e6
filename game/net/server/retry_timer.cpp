/*
 * Holds one repeat at a time, run at once or by the engine's scheduler through Fire.
 */
#include "game/net/server/retry_timer.h"

#include <algorithm>

#include "engine/base/director.h"

RetryTimer::~RetryTimer() {
  engine::Director::Get().GetScheduler().UnscheduleAll(this);
}

void RetryTimer::Retry(std::function<void()> again) {
  int earlier = count_++;
  if (earlier == 0) {
    again();
    return;
  }
  again_ = std::move(again);
  // The third call finds earlier at 2 and waits 1 << 1 = 2 seconds; the cap of 3 gives 8.
  float delay = 1 << std::min(earlier - 1, 3);
  engine::Director::Get().GetScheduler().ScheduleOnce(this, engine::ToSelector(&RetryTimer::Fire), delay);
}

void RetryTimer::Reset() {
  count_ = 0;
  again_ = nullptr;
  engine::Director::Get().GetScheduler().UnscheduleAll(this);
}

void RetryTimer::Fire(float) {
  // Moved out first, since the call may reach Retry and set again_ anew.
  if (std::function<void()> again = std::move(again_)) again();
}
