#pragma once

#include "game/battle/content/movement/side_monster.h"

// The ruler of the sea: she sings to the beat while she sweeps, and calls puffers when she feels weak.
class BattleSiren : public SideMonster {
 public:
  explicit BattleSiren(BattleEntity* entity)
      : SideMonster(entity, {.keepsSurplus = false, .actsAtOnce = false}) {}
  void Prepare() override;

 private:
  enum class State { kBasicMove, kCallPuffer, kWait };

  void Act(float dt) override;
  void SingToTheBeat();
  bool WantsPuffers() const;
  void SetState(State state);

  float fireInterval_ = 0;
  float callDelay_ = 0, callHpRate_ = 0;  // the least time before a call, and the most health
  int basicMoveSpawner_ = -1;
  int leftToRightSpawner_ = -1, rightToLeftSpawner_ = -1;  // when she begins to call
  int puffersSpawner_ = -1;                                // when she has called

  State state_ = State::kBasicMove;
};
