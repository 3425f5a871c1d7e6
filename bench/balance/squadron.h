#pragma once

#include <vector>

#include "bench/balance/flight.h"

// Flies every plan so many times, several flights at once in processes of their own. The records come in the
// order of the plans; a process that breaks down is told on the error output, and its flights are missing.
std::vector<std::vector<FlightRecord>> FlyAll(const std::vector<FlightPlan>& plans, int flights,
                                              int firstSeed, int processes);
