#pragma once

#include <string_view>
#include <vector>

#include "server/game.h"

// What the server knows of cards and ranks.
namespace loopback {

inline constexpr int kHighestGrade = 6;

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

}  // namespace loopback
