#pragma once

#include <string>

#include "game/data/game_types.h"

// Pictures that the game's tables name, for the tiles that show one thing of the player's.

std::string GetSmallCardPicture(int cardNo, CardGrade grade);
std::string GetMagicStonePicture(int idx, MagicStoneRankType rank);
