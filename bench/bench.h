#pragma once

#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <string>

// Limits are ratios within one run, since machines differ.
namespace bench {

inline bool anyOver = false;

inline void Check(const char* what, double figure, double limit) {
  const bool over = !(figure <= limit);
  anyOver |= over;
  std::printf("%-64s %9.2f  limit %6.2f  %s\n", what, figure, limit, over ? "over" : "ok");
}

// The seconds of the fastest of many runs: what the work costs when nothing disturbs it.
template <class Work>
double Measure(Work&& work, int runs = 50) {
  double best = 1e9;
  for (int i = 0; i < runs; ++i) {
    const auto start = std::chrono::steady_clock::now();
    work();
    best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
  }
  return best;
}

// How many times as long one work takes as another. They take turns: what else the machine does hits both.
template <class Work, class Other>
double Compare(Work&& work, Other&& other, int turns = 100) {
  double time = 1e9, otherTime = 1e9;
  for (int i = 0; i < turns; ++i) {
    time = std::min(time, Measure(work, 10));
    otherTime = std::min(otherTime, Measure(other, 10));
  }
  return time / otherTime;
}

// What the program holds of the memory; what was freed doesn't count.
inline double GetUsedMegabytes() {
  malloc_trim(0);
  std::ifstream status("/proc/self/status");
  for (std::string word; status >> word;) {
    if (double kilobytes; word == "VmRSS:" && status >> kilobytes) return kilobytes / 1024;
  }
  return 0;
}

// What `main` returns.
inline int Finish() {
  return anyOver ? 1 : 0;
}

}  // namespace bench
