#pragma once

#include "server/game.h"

namespace loopback {

// What a player has on the first day: three cards, a little money, and somebody to talk to.
void SetUpNewPlayer(Game& game, Player& player);

// On the first evening one thing leads to the next: the first flight of who is led through the lobby brings
// the hearts of a summon, the second one the first quests.
bool IsFirstFlight(const Player& player);
bool IsBeforeFirstQuests(const Player& player);
void CountFlight(Player& player);

// The tutorial leads to a summon. Until it is told that it was done, the player can pay for one, and a spirit
// comes: the game may have ended in the middle.
bool IsBeforeFirstSummon(Player& player);
void PrepareFirstSummon(Game& game, Player& player);

// Whether the tutorial has shown the player where quests are.
bool KnowsQuests(Player& player);

}  // namespace loopback
