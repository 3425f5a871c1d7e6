#pragma once

#include <memory>

#include "engine/base/application.h"
#include "engine/base/geometry.h"

// The game as the engine runs it: starts the services that live as long as the game, and releases them.
std::unique_ptr<engine::Application> MakeApplication();

// The design area for a window of this many pixels. Its ratio lies between 0.6 and 2 : 3; wider and taller
// windows get black bars.
engine::Size GetDesignSize(engine::Size window);
