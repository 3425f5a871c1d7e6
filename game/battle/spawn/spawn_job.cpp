/*
 * Decides when a spawner makes its entities. SpawnData holds the conditions and the fan of angles;
 * a BattleSpawnJob goes through wait, births and wait, all on one timer. A failed condition holds
 * a job back without ending it, while a refused birth ends it.
 */
#include "game/battle/spawn/spawn_job.h"

#include <algorithm>

#include "game/battle/entity/battle_playground.h"
#include "game/battle/spawn/spawn_helper.h"

SpawnData::SpawnData(const TemplateReader& data, int index, bool autoSpawn)
    : index(index),
      autoSpawn(autoSpawn),
      repeatCount(data.Integer("repeat_count")),
      delayBefore(data.Number("delay_before")),
      delayAfter(data.Number("delay_after")),
      speciesLimit(data.Integer("species_count_limit_on_stage", -1)),
      countedSpecies(data.Text("count_species")),
      hasHpCondition(data.Has("max_hp") || data.Has("min_hp")),
      hpMin(data.Number("min_hp")),
      hpMax(data.Number("max_hp")) {
  const int count = std::min(data.Integer("generate_count_per_spawn", 1), BattlePlayground::kMaxEntities);
  const float range = data.Number("spawn_angle");
  // A single entity flies straight, which also avoids dividing by zero below. A count below 1
  // leaves no angles, and the job ends at its first births.
  if (count == 1) angles.push_back(0);
  for (int i = 0; count > 1 && i < count; ++i) {
    // Three entities over 90 get -45, 0 and 45.
    angles.push_back(range * (static_cast<float>(i) / static_cast<float>(count - 1) - 0.5f));
  }
}

bool SpawnData::AllowsHp(float rate) const {
  return !hasHpCondition || (hpMin <= rate * 100 && rate * 100 <= hpMax);
}

bool SpawnData::AllowsMoreOfSpecies() const {
  return speciesLimit < 0 || BattlePlayground::Get()->CountSpecies(countedSpecies) < speciesLimit;
}

BattleSpawnJob::BattleSpawnJob(const SpawnData& data, float delayBefore, float delayAfter, int repeatCount)
    : data_(data), delayBefore_(delayBefore), delayAfter_(delayAfter), repeatCount_(repeatCount) {}

// Goes on until it has to wait. What would never wait stops after one cycle.
void BattleSpawnJob::Update(BattleEntity* owner, BattleSpawnHelper& helper, float dt) {
  // The timer stands still while the owner's health is out of range.
  if (!data_.AllowsHp(owner->GetHpRate())) return;
  timer_ += dt;
  while (IsActive()) {
    if (state_ == kWaitingBefore) {
      if (!HasWaited(delayBefore_)) return;
      state_ = kSpawning;
    }
    if (state_ == kSpawning) {
      // Here the timer has already moved on, so the time spent held back counts towards the delay
      // after.
      if (!data_.AllowsMoreOfSpecies()) return;
      Spawn(helper);
    }
    if (state_ == kWaitingAfter) {
      if (!HasWaited(delayAfter_)) return;
      // Counts of 0 and 1 both end after the first cycle, 3 after the third.
      state_ = IsEndless() || ++cycles_ < repeatCount_ ? kWaitingBefore : kInactive;
      if (IsEndless() && delayBefore_ + delayAfter_ <= 0) return;
    }
  }
}

bool BattleSpawnJob::HasWaited(float delay) {
  if (timer_ < delay) return false;
  // The rest is kept: 0.5 seconds against a delay of 0.3 leave 0.2 for the next wait, so a long
  // frame can hold several cycles.
  timer_ -= delay;
  return true;
}

// It ends when there is no room for more.
void BattleSpawnJob::Spawn(BattleSpawnHelper& helper) {
  bool isAnyBorn = false;
  for (const float angle : data_.angles) {
    isAnyBorn = helper.DoSpawn(angle, data_.index);
    // One refusal ends the run, even if earlier angles had their birth.
    if (!isAnyBorn) break;
  }
  // A birth may have switched this job off, and that must stand.
  if (IsActive()) state_ = isAnyBorn ? kWaitingAfter : kInactive;
}
