#pragma once

#include <vector>

#include "engine/base/geometry.h"

// One thing in the window, as an eye takes it in: what it means for the pilot, where it is and how large.
struct SeenThing {
  enum Kind { kHurts, kMonster, kDrop };

  int id;
  Kind kind;
  engine::Vec2 place;
  engine::Size size;
  float rotation;  // of a box; a circle has none
  bool isRound;

  float GetDistance(engine::Vec2 from) const;  // to its edge, below 0 inside
};

// The window at one moment.
struct Sight {
  std::vector<SeenThing> things;

  static Sight Take();
  const SeenThing* Find(int id, SeenThing::Kind kind) const;
};
