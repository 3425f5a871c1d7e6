#pragma once

#include <string_view>

#include "server/call.h"

// Wings are what a battle costs. They grow back with time: normal ones, and two kinds for the hard modes.
namespace loopback {

enum class Wing { kNormal, kInsane, kStage };

int CountWings(Game& game, Player& player, Wing wing);
void AddWings(Game& game, Player& player, Wing wing, int change, std::string_view operation = {});
// Takes one wing, or refuses the request.
bool SpendWing(Call& call, Wing wing);
// As after a new rank or a paid refill: normal wings are full again.
void RefillWings(Game& game, Player& player);

}  // namespace loopback
