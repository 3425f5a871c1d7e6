#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/battle/entity/battle_component.h"

// Makes one entity at a time, where and how a "spawner" element (or a "spawn_entity" action) says.
class BattleSpawnHelper : public BattleObject {
 public:
  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void Finalize() {}
  // None when the birth was refused.
  BattleEntity* DoSpawn(float angle, int spawnedIndex);

  void SetTemplateId(const std::string& id) { templateId_ = id; }
  void SetAttachToMaker(bool attach) { attachToMaker_ = attach; }

 private:
  std::string templateId_;
  bool attachToMaker_ = false;
};

// One spawner of an entity: when it is on, it waits, makes its entities, and waits again.
class BattleSpawnerComp : public BattleObject {
 public:
  explicit BattleSpawnerComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data, int index, bool autoSpawn);
  void Update(float dt);
  void Finalize();
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  float GetDelayBefore() const;
  float GetDelayAfter() const;
  // For the next run only
  void SetTempBeforeDelay(float seconds);
  void SetTempAfterDelay(float seconds);
  void SetTempRepeatSpawnCount(int count);
  void ClearTemp();
  bool IsRunning() const;  // one of its jobs is under way
};

// All spawners of an entity ("spawner_list"), in the order of the data.
class BattleSpawnerList : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void Finalize() override;

  const std::vector<std::unique_ptr<BattleSpawnerComp>>& GetSpawners() const { return spawners_; }

 private:
  std::vector<std::unique_ptr<BattleSpawnerComp>> spawners_;
};
