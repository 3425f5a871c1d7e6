#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "game/battle/entity/battle_component.h"
#include "game/battle/spawn/spawn_helper.h"
#include "game/battle/spawn/spawn_job.h"

// One spawner of an entity: when it is on, it waits, makes its entities, and waits again. SwitchSpawner turns
// it on and off; one that spawns by itself hears nothing.
class BattleSpawnerComp : public BattleObject {
 public:
  explicit BattleSpawnerComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data, int index, bool autoSpawn);
  void Update(float dt);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  float GetDelayBefore() const { return tempDelayBefore_.value_or(data_.delayBefore); }
  float GetDelayAfter() const { return tempDelayAfter_.value_or(data_.delayAfter); }
  // For the runs that begin until ClearTemp
  void SetTempBeforeDelay(float seconds) { tempDelayBefore_ = seconds; }
  void SetTempAfterDelay(float seconds) { tempDelayAfter_ = seconds; }
  void SetTempRepeatSpawnCount(int count) { tempRepeatCount_ = count; }
  void ClearTemp();
  bool IsRunning() const;   // one of its jobs is under way
  int CountBirths() const;  // in one run, if there is room for all

 private:
  void ApplyAbilities();
  void BeginJob();
  void RunJobs(float dt);

  BattleSpawnHelper helper_;
  SpawnData data_;
  std::optional<float> tempDelayBefore_, tempDelayAfter_;
  int tempRepeatCount_ = 0;  // below 1: the data's
  std::vector<std::unique_ptr<BattleSpawnJob>> jobs_;
  bool isRunningJobs_ = false;
};

// All spawners of an entity ("spawner_list"), in the order of the data.
class BattleSpawnerList : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;

  const std::vector<std::unique_ptr<BattleSpawnerComp>>& GetSpawners() const { return spawners_; }

 private:
  std::vector<std::unique_ptr<BattleSpawnerComp>> spawners_;
};
