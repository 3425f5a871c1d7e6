#pragma once

#include <string>

#include "tests/play/player.h"

namespace play {

extern const char* const kScriptHelp;

// Plays the steps of a text file, one a line. The fault begins with the line's number.
Fault RunScript(Player& player, const std::string& path);

}  // namespace play
