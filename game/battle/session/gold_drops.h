#pragma once

#include "engine/base/geometry.h"

// Turns amounts of gold into coins, bags and boxes that fall. What is left of a group's gold waits for the
// next group.
class GoldDrops {
 public:
  // So many smallest ones, and the rest in larger ones. What none of them fits into is lost.
  static void Make(int amount, int lv1Count, engine::Vec2 at);
  void MakeForGroup(int amount, engine::Vec2 at);

 private:
  static bool Drop(int level, int& amount, engine::Vec2 at);

  int pool_ = 0;
};
