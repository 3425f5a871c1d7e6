/*
 * Lets groups of spawners take turns, so that a new call replaces the oldest group once all are
 * taken. DoSpawn picks a group, ends what is left of it and fires its spawners; ChildAdded events
 * later report who was born. A group counts as taken from the call on, not just from the first
 * birth, so quick calls spread over the groups.
 */
#include "game/battle/content/movement/replace_spawn_module.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"
#include "game/battle/spawn/spawner.h"

BattleReplaceSpawnModule::BattleReplaceSpawnModule(BattleEntity* entity) : BattleObject(entity) {
  entity->RegisterEventHandler(this);
}

void BattleReplaceSpawnModule::Prepare(int groupCount, const std::vector<int>& spawnerIndices) {
  indices_ = spawnerIndices;
  const size_t count = std::max(groupCount, 1);
  // Rounds up: 5 spawners in 2 groups give 3 and 2. Rounding can also leave fewer groups than
  // asked for: 4 spawners in 3 groups give two pairs. Without spawners the size is 0, but the loop
  // that divides by it doesn't run.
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
      spawner.spawned.emplace_back(born->childId);
      group.isAwaited = false;
      group.age = 0;
      while (spawner.spawned.size() > CountPerCall(spawner)) EndOldest(spawner);
    }
  }
}

// How many births one call of the spawner brings. Anything beyond that stems from an earlier call:
// with 3 per call, the fourth birth ends the first. An index without a spawner counts as 1.
size_t BattleReplaceSpawnModule::CountPerCall(const Spawner& spawner) const {
  const auto& comps = GetEntity()->GetSpawnerComps();
  const bool isThere = spawner.index >= 0 && spawner.index < std::ssize(comps);
  return isThere ? comps[spawner.index]->CountBirths() : 1;
}

void BattleReplaceSpawnModule::EndOldest(Spawner& spawner) {
  BattleEntity* oldest = spawner.spawned.front().Get();
  // The reference goes even when its entity is already gone, so the loops that call this come to
  // an end.
  spawner.spawned.pop_front();
  if (oldest) oldest->BroadCastEvent(Destroyed{});
}

bool BattleReplaceSpawnModule::IsTaken(const Group& group) {
  const auto isInBattle = [](EntityRef spawned) { return spawned && spawned.Get()->IsInBattle(); };
  return group.isAwaited || std::ranges::any_of(group.spawners, [&](const Spawner& spawner) {
           return std::ranges::any_of(spawner.spawned, isInBattle);
         });
}

void BattleReplaceSpawnModule::Update(float dt) {
  for (Group& group : groups_) {
    // Free groups don't age, which does no harm, since they are chosen before ages are compared.
    if (IsTaken(group)) group.age += dt;
  }
}

BattleReplaceSpawnModule::Group& BattleReplaceSpawnModule::ChooseGroup() {
  const auto free = std::find_if_not(groups_.begin(), groups_.end(), IsTaken);
  if (free != groups_.end()) return *free;
  // Needs at least one group, which DoSpawn ensures. Among equal ages the first group wins.
  return *std::max_element(groups_.begin(), groups_.end(),
                           [](const Group& a, const Group& b) { return a.age < b.age; });
}

void BattleReplaceSpawnModule::DoSpawn() {
  if (groups_.empty()) return;
  Group& group = ChooseGroup();
  for (Spawner& spawner : group.spawners) {
    while (!spawner.spawned.empty()) EndOldest(spawner);
  }
  // Set before firing, so that a birth reported during Fire can clear it again.
  group.isAwaited = true;
  for (const Spawner& spawner : group.spawners) Fire(spawner.index);
}
