#pragma once

#include <chrono>
#include <map>
#include <string>

// Tells developers how long each kind of file took to load.
class BattleLoadingProfiler {
 public:
  void Start(const std::string& step);
  void Update(const std::string& step);  // adds the time since its start
  void PrintProfilingResult(const std::string& step) const;
  void AllReset() { steps_.clear(); }

 private:
  using Clock = std::chrono::steady_clock;
  struct Step {
    Clock::duration total{};
    Clock::time_point start;
  };
  std::map<std::string, Step> steps_;
};
