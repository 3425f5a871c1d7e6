#pragma once

#include "server/call.h"

namespace loopback {

// The player and their game friends by this week's score, best first
std::vector<std::string> RankByWeek(Game& game, Player& player);
int WeekScore(Game& game, Player& player);

// After a new week has begun: how the player stood in the last one, with a prize. Once.
void ReplyWeekReport(Call& call);
// "league_rank" and its like
void ReplyLeague(Call& call);

}  // namespace loopback
