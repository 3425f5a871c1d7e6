#include "game/battle/content/movement/replace_spawn_module.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"

BattleReplaceSpawnModule::BattleReplaceSpawnModule(BattleEntity* entity) : BattleObject(entity) {
  entity->RegisterEventHandler(this);
}

void BattleReplaceSpawnModule::Prepare(int groupCount, const std::vector<int>& spawnerIndices) {
  indices_ = spawnerIndices;
  const size_t count = std::max(groupCount, 1);
  const size_t size = (indices_.size() + count - 1) / count;
  for (size_t i = 0; i < indices_.size(); ++i) {
    if (i % size == 0) groups_.emplace_back();
    groups_.back().spawners.push_back({indices_[i], {}});
  }
}

// Also told of what other entities make, when its entity listens to its master.
void BattleReplaceSpawnModule::HandleBattleEntityEvent(BattleEntity* sender,
                                                       const BattleEntityEventData& event) {
  const auto* born = event.As<ChildAdded>();
  if (!born || sender != GetEntity()) return;
  for (Group& group : groups_) {
    for (Spawner& spawner : group.spawners) {
      if (spawner.index != born->spawnerIndex) continue;
      spawner.lastSpawned = EntityRef(born->childId);
      group.age = 0;
    }
  }
}

bool BattleReplaceSpawnModule::IsAlive(const Group& group) {
  return std::any_of(group.spawners.begin(), group.spawners.end(), [](const Spawner& spawner) {
    const BattleEntity* spawned = spawner.lastSpawned.Get();
    return spawned && spawned->IsInBattle();
  });
}

void BattleReplaceSpawnModule::Update(float dt) {
  for (Group& group : groups_) {
    if (IsAlive(group)) group.age += dt;
  }
}

BattleReplaceSpawnModule::Group& BattleReplaceSpawnModule::ChooseGroup() {
  const auto free = std::find_if_not(groups_.begin(), groups_.end(), IsAlive);
  if (free != groups_.end()) return *free;
  return *std::max_element(groups_.begin(), groups_.end(),
                           [](const Group& a, const Group& b) { return a.age < b.age; });
}

void BattleReplaceSpawnModule::DoSpawn() {
  if (groups_.empty()) return;
  const std::vector<Spawner> spawners = ChooseGroup().spawners;  // events change the group meanwhile
  for (const Spawner& spawner : spawners) {
    if (BattleEntity* old = spawner.lastSpawned.Get()) old->BroadCastEvent(Destroyed{});
  }
  for (const Spawner& spawner : spawners) Fire(spawner.index);
}
