#pragma once

#include "game/battle/content/movement/side_monster.h"

// The queen of the bees: each time she turns she calls somebody, and she can be faster one way than the
// other.
class BattleQueenBeeBoss : public SideMonster {
 public:
  using SideMonster::SideMonster;
  void Prepare() override;

 private:
  // What she does when she turns to that side.
  struct Turn {
    int spawnIndex;
    float sideMoveDuration;
  };
  void Act(float dt) override;

  Turn left_ = {}, right_ = {};
  BattleCaretMoveModule::Direction lastDirection_ = BattleCaretMoveModule::kNotStarted;
};
