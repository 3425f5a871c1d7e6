#pragma once

#include <string>
#include <vector>

#include "server/call.h"

// Bosses appear for one player; game friends may fight them too.
namespace loopback {

// The players whose bosses this player can see: the friends and the player
std::vector<std::string> BossFinders(Player& player);

// The boss with that number among the player's own and their friends', while it can be fought
PlayerRow FindActiveBoss(Game& game, Player& player, int bossNo);

// The home page marks from the first moment on that a boss waits, also a friend's.
void TellOfActiveBosses(Call& call);

// Makes a boss appear for the player.
PlayerRow SummonBoss(Game& game, Player& player);
// The neighbours meet theirs now and then, by the clock.
void FindBossForNeighbour(Game& game, Player& neighbour);
// After an ordinary battle one may appear by itself.
void TryMeetBoss(Call& call);

// Ends a battle against a boss: its health, the player's record, the prize for the last blow. Gives the
// boss's row in the game's table; that is `kind` for who comes so late that everybody has forgotten him.
int HitBoss(Call& call, int bossNo, int kind, int damage);

// The finder's neighbours come one after the other while the boss is there. The last blow is the players'.
void LetNeighboursFight(Game& game, Player& finder, PlayerRow boss);
// Everybody who has fought it, as far as the player can know
std::vector<std::string> BossFighters(Game& game, Player& player, int bossNo);

// With a boss that nobody has any more go the records of the player and the neighbours who fought him. All
// whose bosses the player can see must have been met: after a restart of the server a neighbour's boss isn't
// there before, and his health is reckoned from the records. So other players' records wait for their turn.
void ForgetFights(Game& game, const Player& player);

}  // namespace loopback
