#pragma once

#include "server/call.h"
#include "server/game.h"

namespace loopback {

// Gives a new player all that can be collected, so that every room can be looked at: rank 30, 300 friends,
// every spirit in every grade, 500 magic stones, runes and gold.
void MakeCollector(Game& game, Player& player);
// Puts two gifts into his mailbox: a spirit and a magic stone of his choice.
void SendChoices(Call& call);

}  // namespace loopback
