#pragma once

#include <deque>
#include <vector>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/entity_ref.h"

// Groups of spawners that take turns. While something of every group lives, the oldest group makes room.
// Calls can follow each other faster than spawners answer: whoever is born then ends whom he replaces.
class BattleReplaceSpawnModule : public BattleObject {
 public:
  explicit BattleReplaceSpawnModule(BattleEntity* entity);
  void Prepare(int groupCount, const std::vector<int>& spawnerIndices);
  void Update(float dt);
  void DoSpawn();
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  const std::vector<int>& GetSpawnerIndices() const { return indices_; }

 private:
  struct Spawner {
    int index;
    std::deque<EntityRef> spawned;  // of the last call, the oldest first
  };
  struct Group {
    std::vector<Spawner> spawners;
    bool isAwaited = false;  // called, but nobody was born yet
    float age = 0;           // since its last birth
  };
  static bool IsTaken(const Group& group);
  Group& ChooseGroup();
  size_t CountPerCall(const Spawner& spawner) const;
  static void EndOldest(Spawner& spawner);

  std::vector<int> indices_;
  std::vector<Group> groups_;
};
