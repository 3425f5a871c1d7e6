#pragma once

#include "game/data/game_types.h"
#include "server/game.h"

// For an hour the black market has one of three offers: special items, cards or magic stones.
namespace loopback {

const char* TableOf(AdviceRewardType market);
// 0 to 2, as the table "item_black_market" numbers them
int PriceRowOf(AdviceRewardType market);
AdviceRewardType AnyBlackMarket(Game& game);

void OpenBlackMarket(Game& game, Player& player, AdviceRewardType market);
void FillBlackMarket(Game& game, Player& player, AdviceRewardType market);
bool IsOpen(Game& game, Player& player, AdviceRewardType market);

// The character tells of an offer that has just opened.
void Advise(Game& game, Player& player, AdviceRewardType market);

}  // namespace loopback
