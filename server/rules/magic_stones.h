#pragma once

#include <string_view>

#include "server/game.h"

namespace loopback {

inline constexpr int kHighestStoneRank = 4;  // 1 B, 2 A, 3 S, 4 SS

// A new stone with abilities that fit its kind and rank. Kind 0 is any kind.
PlayerRow GiveMagicStone(Game& game, Player& player, int kind, int rank, std::string_view operation = {});
// The same of a certain kind, with dice of somebody's own.
PlayerRow DrawMagicStone(Game& game, Player& player, int kind, int rank, Random& dice,
                         std::string_view operation = {});
void GivePieces(Game& game, Player& player, int count, std::string_view operation = {});
int FreeStoneSlots(Game& game, Player& player);

}  // namespace loopback
