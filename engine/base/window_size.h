#pragma once

#include "engine/base/geometry.h"

namespace engine {

// The window in points: the design size, of which all is visible.
Size GetWindowSize();
// How much wider than 640 points it is. Lengths of the sample's layouts and battles grow with it.
float GetUiScale();

}  // namespace engine
