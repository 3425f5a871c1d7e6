#pragma once

#include <string>
#include <vector>

#include "tests/play/player.h"

namespace play {

extern const char* const kScriptHelp;

// The runs that a file asks for with its lines of options, over those that are given: one without such lines.
// None after saying what is wrong with them.
std::vector<host::Options> ReadRuns(const std::string& path, const host::Options& options);

// Plays the steps of a text file, one a line. The fault begins with the line's number. The pictures of a
// numbered run get its number: home_2.png.
Fault RunScript(Player& player, const std::string& path, int run = 0);

}  // namespace play
