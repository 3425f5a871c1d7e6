#pragma once

#include <limits>
#include <string>
#include <vector>

#include "tests/play/player.h"

namespace play {

extern const char* const kScriptHelp;

// One start of the game: the steps between its line of options and the next part of the file.
struct Run {
  host::Options options;
  bool again = false;  // on the phone of the run before it
  int number = 0;      // among those that play the same steps; 0 when it is the only one
  int first = 1, last = std::numeric_limits<int>::max();  // lines
};

// The runs that a file asks for with its lines of options, over those that are given: one without such lines.
// None after saying what is wrong with them.
std::vector<Run> ReadRuns(const std::string& path, const host::Options& options);

// Plays a run's steps, one a line. The fault begins with the line's number. The pictures of a numbered run
// get its number: home_2.png.
Fault RunScript(Player& player, const std::string& path, const Run& run = {});

}  // namespace play
