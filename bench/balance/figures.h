#pragma once

#include <map>
#include <string>
#include <vector>

#include "bench/balance/flight.h"

double GetMedian(std::vector<double> values);  // 0 for none

// What many flights tell about one phase.
struct PhaseFigures {
  int phase = 0;
  int flights = 0;     // that reached it
  int unhurt = 0;      // that came through without a hit
  double seconds = 0;  // until its champion fell
  // Of a flight; hits without those of hunters
  double hits = 0, points = 0, gold = 0, groups = 0, powerUps = 0, timeLeft = 0;
  double secondsScatter = 0, hitsScatter = 0;  // how far chance may have moved them: the standard errors
  std::map<std::string, int> attackers;
};

std::vector<PhaseFigures> SumUp(const std::vector<FlightRecord>& flights);
void Print(const std::vector<PhaseFigures>& phases);

// "Fair": what rises too fast from one phase to the next, hits too often in a land, or lets nobody through.
// One sentence each.
std::vector<std::string> FindLeaps(const std::vector<PhaseFigures>& phases);
std::vector<std::string> FindOverused(const std::vector<PhaseFigures>& phases);
std::vector<std::string> FindImpassable(const std::vector<PhaseFigures>& masterPhases);
