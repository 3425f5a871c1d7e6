#pragma once

#include <ctime>
#include <optional>

namespace loopback {

// Seconds since 1970, real or fixed, and the periods that the game counts by.
class Clock {
 public:
  explicit Clock(std::optional<int> fixed) : fixed_(fixed) {}

  void Set(std::optional<int> fixed) { fixed_ = fixed; }
  int Now() const { return fixed_ ? *fixed_ : static_cast<int>(std::time(nullptr)); }

  // The day of today's battle, of today's card and of the wing refills.
  int DailyId() const { return PeriodStart(1389024000, kDay); }
  // The black market's day begins an hour earlier.
  int BlackMarketDailyId() const { return PeriodStart(1389020400, kDay); }
  // 0 Monday to 6 Sunday
  int Weekday() const { return (DailyId() - WeeklyId()) / kDay; }
  int WeeklyId() const { return PeriodStart(1389024000, kWeek); }

  static constexpr int kDay = 86400;
  static constexpr int kWeek = 7 * kDay;

 private:
  int PeriodStart(int first, int length) const { return (Now() - first) / length * length + first; }

  std::optional<int> fixed_;
};

}  // namespace loopback
