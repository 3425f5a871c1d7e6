#pragma once

#include "server/game.h"

namespace loopback {

// Gives a new player all that can be collected, so that every room can be looked at: rank 30, 300 friends,
// every spirit in every grade, 500 magic stones, runes and gold.
void MakeCollector(Game& game, Player& player);

}  // namespace loopback
