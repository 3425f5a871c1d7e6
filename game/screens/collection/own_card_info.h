#pragma once

#include <string>

#include "game/data/game_types.h"

// What a hold does in every list of cards: opens the information of one of the player's own, at this grade or
// else at the highest that he has. A card that he doesn't have opens nothing.
void OpenOwnCardInfo(const std::string& cardId, CardGrade grade = 0);
