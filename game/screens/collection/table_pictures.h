#pragma once

#include <string>

#include "game/data/data_records.h"

// Pictures that the game's tables name, for the tiles that show one thing of the player's.

std::string GetSmallCardPicture(int cardNo, CardGrade grade);
std::string GetMagicStonePicture(int idx, MagicStoneRankType rank);
// Of anything that can be gained but cards and the player's own magic stones; a question mark for what has
// no picture of its own.
std::string GetAssetPicture(const Asset& asset);
