#pragma once

#include <string>
#include <vector>

#include "game/platform/morvane_types.h"

namespace Util {

// What this player has flown together this week, in both episodes.
int GetWeeklyScore(const std::string& userId);

// Appends the platform friends who play the game and the player himself, and puts the list into the order of
// this week's ranking: the best one first.
void GetAppFriendInfoSortedListByScore(std::vector<MorvaneType::ZaftonFriendData>& list);

}  // namespace Util
