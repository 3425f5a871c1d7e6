#pragma once

#include "game/data/game_types.h"
#include "server/call.h"

namespace loopback {

// What two spirits, or two magic stones, of these numbers become. A special formula that the player meets for
// the first time is written into his book.
int Combine(Call& call, SynthesisType type, int first, int second);

}  // namespace loopback
