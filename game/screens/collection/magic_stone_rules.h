#pragma once

#include <string>

#include "game/data/game_types.h"

// What all magic stones of a rank have in common.
struct MagicStoneRankData {
  int reinforcement = 0;  // in percent
  int basicAbilities = 0, specialAbilities = 0;
  int sellingPrice = 0;    // in gold, like the other two
  int divisionPrice = 0;   // for taking one out of a spirit
  int synthesisPrice = 0;  // for making two into one
};
MagicStoneRankData GetMagicStoneRankData(MagicStoneRankType rank);
std::string GetMagicStoneName(int kind);

// How many magic stones the player can keep, and whether he can buy more room.
int GetMagicStoneRoom();
int GetFreeMagicStoneRoom();
bool CanExpandMagicStoneRoom();
