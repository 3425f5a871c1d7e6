#pragma once

#include <string_view>

#include "server/game.h"

namespace loopback {

inline constexpr int kHighestStoneRank = 4;  // 1 B, 2 A, 3 S, 4 SS

inline constexpr int kAnySpecialAbility = -1;

// A new stone with abilities that fit its kind and rank. Kind 0 is any kind; special: which of the abilities
// that only this kind has.
PlayerRow GiveMagicStone(Game& game, Player& player, int kind, int rank, std::string_view operation = {},
                         int special = kAnySpecialAbility);
void GivePieces(Game& game, Player& player, int count, std::string_view operation = {});
int FreeStoneSlots(Game& game, Player& player);

}  // namespace loopback
