/*
 * Starts the monster groups of one category as long as their costs fit a budget. Update() first
 * moves the spawners on and takes back the cost of those that are over, so that BeginGroups() can
 * spend it in the same frame. Both stand still while kMonsterGeneratorOn is off.
 */
#include "game/battle/spawn/monster_generator.h"

#include <algorithm>

#include "game/app/common_vars.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_math.h"

BattleMonsterGenerator::BattleMonsterGenerator(const TemplateReader& config, const TemplateReader& groups)
    : quantity_(config.Integer("quantity_base")) {
  const std::string category = config.Text("category");
  for (const auto& group : groups.Children("monster_spawn_group")) {
    // Spawners and candidates point into groups_, so it is filled only here and must not grow
    // later.
    if (group.Text("category") == category) groups_.emplace_back(group);
  }
}

void BattleMonsterGenerator::Update(float dt) {
  if (!CommonVars::GetBool(CommonVars::kMonsterGeneratorOn)) return;
  UpdateSpawners(dt);
  BeginGroups(dt);
}

void BattleMonsterGenerator::UpdateSpawners(float dt) {
  bool hurdleEnded = false;
  for (size_t i = 0; i < spawners_.size();) {
    if (!IsOver(spawners_[i], dt, hurdleEnded)) {
      ++i;
      continue;
    }
    usedQuantity_ -= spawners_[i].GetGroup().cost;
    // The next spawner slides to place i, so i stays. A monster of the erased group whose time has
    // not come by now no longer comes.
    spawners_.erase(spawners_.begin() + i);
  }
}

bool BattleMonsterGenerator::IsOver(MonsterGroupSpawner& spawner, float dt, bool& hurdleEnded) {
  const MonsterSpawnGroupData& group = spawner.GetGroup();
  if (group.phase < CommonVars::GetInt(CommonVars::kPhase)) {
    spawner.TellOutOfPhase();
    return true;
  }
  spawner.Update(dt);
  if (group.isHurdle && spawner.IsDefeated()) {
    BattleCoordinator::Get()->AdvancePhase();
    hurdleEnded = true;
  }
  return spawner.IsOccupationOver() && (!group.isHurdle || hurdleEnded);
}

void BattleMonsterGenerator::BeginGroups(float dt) {
  for (MonsterSpawnGroupData& group : groups_) {
    if (group.timeSinceSpawn != MonsterSpawnGroupData::kNever) group.timeSinceSpawn += dt;
    if (group.CanBegin(GetFreeQuantity())) candidates_.push_back(&group);
  }
  SortCandidates();
  for (MonsterSpawnGroupData* group : candidates_) {
    // Each candidate was tested against the whole free budget: with 6 free, costs of 4 and 3 both
    // pass, but after the 4 only 2 are left. A cheaper one further on may still fit, so the loop
    // goes on.
    if (group->cost > GetFreeQuantity()) continue;
    group->timeSinceSpawn = 0;
    usedQuantity_ += group->cost;
    spawners_.emplace_back(*group);
  }
  candidates_.clear();
}

// The important ones first, equal ones in any order.
void BattleMonsterGenerator::SortCandidates() {
  std::ranges::sort(candidates_, std::greater<>(), &MonsterSpawnGroupData::priority);
  // Shuffles each run of equal priority while it grows: with 5, 3, 3, 3 the run of threes starts
  // at 1, and at i = 3 its count is 3.
  for (size_t i = 1, first = 0; i < candidates_.size(); ++i) {
    if (candidates_[i]->priority != candidates_[first]->priority) first = i;
    const auto count = static_cast<int>(i - first) + 1;
    if (count > 1) std::swap(candidates_[i], candidates_[first + *PickIndex(count)]);
  }
}
