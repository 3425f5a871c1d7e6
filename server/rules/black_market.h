#pragma once

#include "server/game.h"

// For an hour the black market has one of three offers. The numbers are those of the character's advice.
namespace loopback {

enum class BlackMarket : int { kSpecialItems = 2, kCards = 4, kMagicStones = 5 };
constexpr int kAdviceGift = 1;

const char* TableOf(BlackMarket market);
// 0 to 2, as the table "item_black_market" numbers them
int PriceRowOf(BlackMarket market);
BlackMarket AnyBlackMarket(Game& game);

void OpenBlackMarket(Game& game, Player& player, BlackMarket market);
void FillBlackMarket(Game& game, Player& player, BlackMarket market);
bool IsOpen(Game& game, Player& player, BlackMarket market);

// The character tells of an offer that has just opened.
void Advise(Game& game, Player& player, BlackMarket market);

}  // namespace loopback
