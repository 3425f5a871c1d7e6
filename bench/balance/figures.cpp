/*
 * Turns the records of many flights into figures for each phase, prints them as a table and looks
 * for phases that are unfair. SumUp comes first: it adds up in maps keyed by phase, then divides,
 * and returns the phases in rising order. Print and the three Find functions only read that list.
 * FindLeaps compares neighbours in it and relies on the order, while FindOverused gathers the
 * phases into lands, and FindImpassable looks at each phase alone.
 */
#include "bench/balance/figures.h"

#include <algorithm>
#include <cmath>
#include <cstdarg>
#include <cstdio>

namespace {

constexpr int kPhasesOfALand = 5;

// Cuts the text at 299 characters. The values must match the format, and strings go in as c_str().
std::string Format(const char* format, ...) {
  char text[300];
  va_list values;
  va_start(values, format);
  std::vsnprintf(text, sizeof text, format, values);
  va_end(values);
  return text;
}

// Hunters end a flight whose time is over. That is their job, and no fault of a phase.
bool IsHunter(const std::string& attacker) {
  return attacker.starts_with("hunter");
}

std::vector<std::pair<std::string, int>> SortByHits(const std::map<std::string, int>& attackers) {
  std::vector<std::pair<std::string, int>> list(attackers.begin(), attackers.end());
  // Most hits first. The map hands out names in alphabetical order, and the stable sort keeps it
  // among equal counts.
  std::ranges::stable_sort(list, std::greater<>(), &std::pair<std::string, int>::second);
  return list;
}

// The flights are few, so a rise counts only beyond what chance can do.
bool RisesTooFast(double before, double beforeScatter, double now, double scatter) {
  // A rise of a quarter is allowed, plus twice the joint standard error. After 2 ± 0.3 the limit
  // for a phase with ± 0.4 is 2.5 + 2 * 0.55, so 3.5 passes and 3.7 does not.
  return now > before * 1.25 + 2 * std::hypot(beforeScatter * 1.25, scatter);
}

double GetScatter(double mean, double meanSquare, double leastVariance, int flights) {
  // The floor also catches a difference that rounding has pushed below 0. Flights with 1 and 3
  // hits have mean 2, mean square 5 and variance 1; with a floor of 2 the result is sqrt(2 / 2) =
  // 1. flights must not be 0.
  return std::sqrt(std::max(meanSquare - mean * mean, leastVariance) / flights);
}

}  // namespace

double GetMedian(std::vector<double> values) {
  if (values.empty()) return 0;
  std::ranges::sort(values);
  // With an odd number both indices name the same middle value; with four values they are 1 and 2,
  // so 1, 2, 4, 9 gives 3.
  return (values[(values.size() - 1) / 2] + values[values.size() / 2]) / 2;
}

std::vector<PhaseFigures> SumUp(const std::vector<FlightRecord>& flights) {
  std::map<int, PhaseFigures> phases;
  std::map<int, int> finished;
  std::map<int, double> squares, secondSquares;  // of each flight's hits and time
  for (const FlightRecord& flight : flights) {
    for (const PhaseRecord& record : flight) {
      PhaseFigures& phase = phases[record.phase];
      phase.phase = record.phase;
      ++phase.flights;
      // Any hit spoils this, even one by a hunter, though hunters are left out of the hits below.
      phase.unhurt += record.isDone && record.hits.empty();
      // A flight that ended within the phase says nothing about how long the phase takes, so only
      // finished ones enter the time and its scatter.
      if (record.isDone) {
        phase.seconds += record.seconds;
        secondSquares[record.phase] += record.seconds * record.seconds;
        ++finished[record.phase];
      }
      phase.points += record.points;
      phase.gold += record.gold;
      phase.groups += record.groups;
      phase.powerUps += record.powerUps;
      phase.timeLeft += record.timeLeft;
      int hits = 0;
      for (const auto& [name, count] : record.hits) {
        if (!IsHunter(name)) hits += count, phase.attackers[name] += count;
      }
      phase.hits += hits;
      squares[record.phase] += hits * hits;
    }
  }
  std::vector<PhaseFigures> list;
  for (auto& [no, phase] : phases) {
    // For a phase that nobody finished the lookup yields 0, and its time and scatter stay 0.
    if (const int count = finished[no]; count > 0) {
      phase.seconds /= count;
      phase.secondsScatter = GetScatter(phase.seconds, secondSquares[no] / count, 0, count);
    }
    // These are shared among all flights that reached the phase, finished or not. attackers stays
    // a total, which FindOverused needs.
    for (double* sum :
         {&phase.hits, &phase.points, &phase.gold, &phase.groups, &phase.powerUps, &phase.timeLeft})
      *sum /= phase.flights;
    // Who is hit once is often hit again at once, so flights differ by more than single hits would.
    phase.hitsScatter = GetScatter(phase.hits, squares[no] / phase.flights, phase.hits, phase.flights);
    list.push_back(std::move(phase));
  }
  return list;
}

void Print(const std::vector<PhaseFigures>& phases) {
  constexpr size_t kNamed = 4;
  std::puts("phase  reached  unhurt   time   left  groups  power-ups         hits  points  gold  hit by");
  for (const PhaseFigures& phase : phases) {
    // SumUp makes an entry only for a phase that some flight reached, so flights is at least 1
    // here.
    std::printf("%5d  %7d  %5.0f%%  %4.0f s  %3.0f s  %6.1f  %9.1f  %4.2f ±%4.2f  %6.0f  %4.0f  ",
                phase.phase, phase.flights, 100. * phase.unhurt / phase.flights, phase.seconds,
                phase.timeLeft, phase.groups, phase.powerUps, phase.hits, phase.hitsScatter, phase.points,
                phase.gold);
    const auto attackers = SortByHits(phase.attackers);
    for (size_t i = 0; i < attackers.size() && i < kNamed; ++i) {
      std::printf("%s%s %d", i > 0 ? ", " : "", attackers[i].first.c_str(), attackers[i].second);
    }
    // Ends the line in either case, since puts adds the line break.
    std::puts(attackers.size() > kNamed ? ", ..." : "");
  }
}

std::vector<std::string> FindLeaps(const std::vector<PhaseFigures>& phases) {
  std::vector<std::string> faults;
  // Starts at the second phase, as the first has nothing before it. Fewer than two phases give no
  // faults.
  for (size_t i = 1; i < phases.size(); ++i) {
    const PhaseFigures& before = phases[i - 1];
    const PhaseFigures& phase = phases[i];
    if (RisesTooFast(before.seconds, before.secondsScatter, phase.seconds, phase.secondsScatter)) {
      faults.push_back(
          Format("phase %d takes %.0f s, after %.0f s", phase.phase, phase.seconds, before.seconds));
    }
    if (RisesTooFast(before.hits, before.hitsScatter, phase.hits, phase.hitsScatter)) {
      faults.push_back(Format("phase %d hits %.2f times, after %.2f", phase.phase, phase.hits, before.hits));
    }
  }
  return faults;
}

std::vector<std::string> FindOverused(const std::vector<PhaseFigures>& phases) {
  std::map<int, std::map<std::string, int>> lands;
  std::map<int, int> hits;
  for (const PhaseFigures& phase : phases) {
    // Phases 1 to 5 make land 0, and 6 to 10 land 1.
    const int land = (phase.phase - 1) / kPhasesOfALand;
    for (const auto& [name, count] : phase.attackers) lands[land][name] += count, hits[land] += count;
  }
  std::vector<std::string> faults;
  for (const auto& [land, attackers] : lands) {
    for (const auto& [name, count] : attackers) {
      // Names whoever makes more than a quarter of a land's hits, and at least 4 of them, so that
      // a handful of hits proves nothing. Of 20 hits, 5 are still fine and 6 are not.
      if (count * 4 <= hits[land] || count < 4) continue;
      faults.push_back(Format("phases %d to %d: %.0f %% of the hits by %s", land * kPhasesOfALand + 1,
                              (land + 1) * kPhasesOfALand, 100. * count / hits[land], name.c_str()));
    }
  }
  return faults;
}

std::vector<std::string> FindImpassable(const std::vector<PhaseFigures>& masterPhases) {
  std::vector<std::string> faults;
  for (const PhaseFigures& phase : masterPhases) {
    // Less than a tenth, in whole numbers: of 20 flights 1 unhurt is a fault, 2 are not. Later
    // phases may be that hard.
    if (phase.phase <= 10 && phase.unhurt * 10 < phase.flights) {
      faults.push_back(Format("phase %d lets the master through unhurt in %d of %d flights", phase.phase,
                              phase.unhurt, phase.flights));
    }
  }
  return faults;
}
