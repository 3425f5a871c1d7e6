#pragma once

#include <vector>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/entity_ref.h"

// Groups of spawners that take turns. While something of every group lives, the oldest group makes room.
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
    EntityRef lastSpawned;
  };
  struct Group {
    std::vector<Spawner> spawners;
    float age = 0;  // since its last birth
  };
  static bool IsAlive(const Group& group);
  Group& ChooseGroup();

  std::vector<int> indices_;
  std::vector<Group> groups_;
};
