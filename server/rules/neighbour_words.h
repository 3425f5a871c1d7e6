#pragma once

#include <string>

#include "server/call.h"

// What neighbours write to the player. Those who write at the same time (the first, the second...) don't say
// the same.
namespace loopback {

std::string SayWithAWing(const Call& call, int neighbour);
std::string SayAfterPassing(const Call& call);
std::string SayAsANewFriend(const Call& call, int neighbour);
std::string SayAfterALongTime(const Call& call);

}  // namespace loopback
