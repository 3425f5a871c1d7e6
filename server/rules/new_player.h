#pragma once

#include "server/game.h"

namespace loopback {

// What a player has on the first day: three cards, a little money, and somebody to talk to.
void SetUpNewPlayer(Game& game, Player& player);

}  // namespace loopback
