#pragma once

#include <string_view>
#include <vector>

#include "game/data/game_types.h"
#include "server/game.h"

// What the server knows of cards and ranks.
namespace loopback {

// "grade3_cnt"
std::string_view GradeField(int grade);
// 1 fire, 2 water, 4 light; a card may have two of them.
int ElementsOf(const Content& content, int card);

// The cards that a draw can give: all, or those of the elements.
std::vector<int> DrawableCards(const Content& content, int elements = 7);

void GiveCard(Game& game, Player& player, int card, int grade, int count = 1,
              std::string_view operation = {});
void TakeCard(Game& game, PlayerRow card, int grade, int count);
int HighestGrade(const PlayerRow& card);

int MostCardLevel(const Game& game, const PlayerRow& card);
void AddCardExp(Game& game, PlayerRow card, int exp, int highestLevel);
void AddPlayerExp(Game& game, Player& player, int exp);
// At the highest rank with its bar full: only a crown leads on.
bool IsAtHighestRank(Game& game, Player& player);

// The phone's achievements count what was ever won: type 1 gold, 2 to 5 the cards of grade 3 to 6.
void CountAcquired(Player& player, int type, int count);

}  // namespace loopback
