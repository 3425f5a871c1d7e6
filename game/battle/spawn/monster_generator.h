#pragma once

#include <vector>

#include "game/battle/spawn/monster_group_spawner.h"

// Sends the monsters of one category. Its budget says how many groups may be on their way at once.
class BattleMonsterGenerator {
 public:
  // `groups` holds those of all categories.
  BattleMonsterGenerator(const TemplateReader& config, const TemplateReader& groups);
  void Update(float dt);

 private:
  void UpdateSpawners(float dt);
  // Moves it on. `hurdleEnded`: one has ended in this frame.
  static bool IsOver(MonsterGroupSpawner& spawner, float dt, bool& hurdleEnded);
  void BeginGroups(float dt);
  void SortCandidates();
  int GetFreeQuantity() const { return quantity_ - usedQuantity_; }

  std::vector<MonsterSpawnGroupData> groups_;
  std::vector<MonsterGroupSpawner> spawners_;
  int quantity_;
  int usedQuantity_ = 0;
  std::vector<MonsterSpawnGroupData*> candidates_;  // of one frame
};
