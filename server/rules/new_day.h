#pragma once

#include "server/call.h"

namespace loopback {

// Notes of a player: the time of the last request, and the kind of the flight whose result has not come yet
inline constexpr char kLastSeen[] = "last_seen", kOpenPlay[] = "open_play";

// What changes for a player from one day or week to the next: attendance gifts, quests, today's roulette,
// rune missions, the league. Nothing happens when they have been here today.
void BeginDay(Call& call);

// Six prizes for today's roulette.
void FillRoulette(Game& game, Player& player);

// Today's boosted cards and tomorrow's element as the game expects them.
void ReplyTodayCards(Call& call);

}  // namespace loopback
