#pragma once

#include "server/call.h"

// The turn of the week: scores begin anew, the best rise into the next league, and each player is told once
// how the last week ended.
namespace loopback {

struct WeekScores {
  int week = 0, score = 0, score2 = 0;
  int Total() const { return score + score2; }
};
// What the player flew in the last week that has ended for him: who was away is told of the one before.
WeekScores LastWeek(const Game& game, const Player& player);

void BeginWeek(Game& game, Player& player);
// After a new week has begun: the places among the platform's friends and in the league, with their prizes.
// Once.
void ReplyWeekReport(Call& call);

}  // namespace loopback
