#pragma once

#include <vector>

#include "game/battle/entity/entity_ref.h"
#include "game/battle/spawn/monster_spawn_group.h"

// A group that has begun: its monsters come at their times.
class MonsterGroupSpawner {
 public:
  explicit MonsterGroupSpawner(const MonsterSpawnGroupData& group);
  void Update(float dt);
  void TellOutOfPhase() const;  // to those who would have paid for it

  const MonsterSpawnGroupData& GetGroup() const { return *group_; }
  bool IsOccupationOver() const { return elapsed_ > group_->progressOccupation; }
  // All came, nobody is left in the battle, and who pays for them has done it: it counts for their phase.
  bool IsDefeated() const;

 private:
  void Spawn(int index);

  const MonsterSpawnGroupData* group_;
  float elapsed_ = 0;
  std::vector<EntityRef> monsters_;  // an empty one for a birth that was refused
  std::vector<EntityRef> killBonuses_;
};
