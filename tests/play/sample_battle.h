#pragma once

#include <string>

// Reads all that the sample game's battles are made of, for tests that need no scene of the game.
void ReadSampleBattles(const std::string& privateFolder);
