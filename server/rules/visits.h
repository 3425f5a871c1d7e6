#pragma once

#include "server/call.h"

// What the neighbours did while the player was away.
namespace loopback {

// Wings, words, flights with the player's spirits, friendships: all since he was told last. lastSeen: when he
// asked for anything
void TellOfVisits(Call& call, int lastSeen);

// A neighbour thinks a while before saying yes to a friendship, and waits until there is room.
void AskNeighbour(Call& call, const std::string& id);
bool WasAsked(const Player& player, const std::string& id);
void AnswerFriendships(Call& call);

// A neighbour thanks for help against a boss when it is over.
void RememberHelp(Call& call, const std::string& id);

// Each rank has places for so many friends, and some can be bought.
bool HasRoomForAFriend(const Game& game, Player& player);
// Whoever calls this has looked for room.
void MakeFriends(Game& game, Player& one, Player& other);
bool IsFriend(Player& player, const std::string& id);

}  // namespace loopback
