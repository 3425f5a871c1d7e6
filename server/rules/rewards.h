#pragma once

#include "game/app/common_vars.h"
#include "server/rules/battle_bonus.h"
#include "server/rules/goods.h"

// What battles pay.
namespace loopback {

int ExpFor(int score);

// Draws a row of "asset_random_selection" that fits the score, gives it, and names it for the game.
int GiveRandomReward(Call& call, BattlePlayType type, int playData, int score, const BattleBonus& bonus);

Asset TodayReward(Game& game, int todayBattle);

// The prize for reaching a grade (1 to 3) of a stage
Asset StageReward(const Game& game, int stage, int grade);
// Lets the player enter a stage that exists.
void OpenStage(Game& game, Player& player, int stage);

}  // namespace loopback
