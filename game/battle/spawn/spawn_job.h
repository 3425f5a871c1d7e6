#pragma once

#include <string>
#include <vector>

#include "game/battle/entity/template_reader.h"

class BattleEntity;
class BattleSpawnHelper;

// How often a spawner makes entities, and while what holds. Times are seconds.
struct SpawnData {
  static constexpr int kEndless = -1;

  SpawnData() = default;
  SpawnData(const TemplateReader& data, int index, bool autoSpawn);
  bool AllowsHp(float rate) const;
  bool AllowsMoreOfSpecies() const;

  int index = 0;
  bool autoSpawn = false;  // on for life
  int repeatCount = 0;     // 0 also makes entities once
  float delayBefore = 0, delayAfter = 0;
  std::vector<float> angles;  // one entity for each
  int speciesLimit = -1;      // while fewer of them live; -1 is none
  std::string countedSpecies;
  bool hasHpCondition = false;  // of the owner, in percent
  float hpMin = 0, hpMax = 0;
};

// One run of a spawner that was switched on.
class BattleSpawnJob {
 public:
  // With these delays and repetitions instead of the spawner's
  BattleSpawnJob(const SpawnData& data, float delayBefore, float delayAfter, int repeatCount);
  void Update(BattleEntity* owner, BattleSpawnHelper& helper, float dt);
  void Deactivate() { state_ = kInactive; }
  bool IsActive() const { return state_ != kInactive; }

 private:
  enum State { kInactive, kWaitingBefore, kSpawning, kWaitingAfter };

  bool HasWaited(float delay);
  void Spawn(BattleSpawnHelper& helper);
  bool IsEndless() const { return data_.autoSpawn || repeatCount_ == SpawnData::kEndless; }

  const SpawnData& data_;
  float delayBefore_, delayAfter_;
  int repeatCount_;
  State state_ = kWaitingBefore;
  float timer_ = 0;
  int cycles_ = 0;
};
