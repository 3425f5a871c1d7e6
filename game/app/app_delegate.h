#pragma once

#include <memory>

#include "engine/base/application.h"

// The game as the engine runs it: starts the long-lived services and releases them at the end.
std::unique_ptr<engine::Application> MakeApplication();
