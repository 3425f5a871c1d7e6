#pragma once

#include <string>

#include "server/game.h"

namespace loopback {

// The phone's platform has no server of its own here: it asks this one who the player is and who his friends
// are. False for a path that is not among its questions.
bool AnswerPlatform(const Game& game, const std::string& path, const std::string& address,
                    std::string& answer);

}  // namespace loopback
