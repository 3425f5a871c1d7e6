#pragma once

#include "engine/base/geometry.h"

namespace engine {

// One finger on the glass, or the left mouse button.
struct Touch {
  int id = 0;           // never 2147483647
  Vec2 location;        // in the window, y counts up
  Vec2 locationInView;  // in the window, y counts down
  Vec2 previous;        // where the last event of this finger was
  Vec2 start;           // where it came down
};

}  // namespace engine
