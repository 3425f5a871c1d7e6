#pragma once

#include "server/call.h"

namespace loopback {

// A player's note: the score of the week that ended, until the report about it
inline constexpr char kLastWeekScore[] = "last_week_score";

// What changes for a player from one day or week to the next: attendance gifts, quests, today's roulette,
// rune missions, the league. Nothing happens when they have been here today.
void BeginDay(Call& call);

// Six prizes for today's roulette.
void FillRoulette(Game& game, Player& player);

// Today's boosted cards and tomorrow's element as the game expects them.
void ReplyTodayCards(Call& call);

}  // namespace loopback
