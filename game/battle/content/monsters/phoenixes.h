#pragma once

#include <memory>
#include <vector>

#include "game/battle/content/movement/scale_modules.h"
#include "game/battle/content/movement/side_monster.h"

// The great firebird: it spreads its fire when it crosses the middle.
class BattlePhoenixChampion : public SideMonster {
 public:
  explicit BattlePhoenixChampion(BattleEntity* entity)
      : SideMonster(entity, {.keepsSurplus = false, .actsAtOnce = false}) {}
  void Prepare() override;

 private:
  enum class State { kSideMove, kFire };

  void Act(float dt) override;
  void SetState(State state);
  void FireAll(const std::vector<int>& spawnerIndices);

  float fireCooltime_ = 0, fireTime_ = 0;  // between two fires, and of one
  std::vector<int> fireTimeSpawners_, idleTimeSpawners_;
  float idleSpawnDelayTime_ = 0;  // between the shots on the way; kNever: it has none

  State state_ = State::kSideMove;
  float fireTimer_ = 0, idleTimer_ = 0;
};

// A bird of fire that flies straight ahead. When it hits, it flares up and is gone.
class BattlePhoenix : public BattleEntityControl {
 public:
  explicit BattlePhoenix(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void Fly(float dt);
  void FlareUp(float dt);

  std::unique_ptr<BattleWaveScaleModule> waveScale_;
  std::unique_ptr<BattleAppearScaleModule> appearScale_;
  float heading_ = 0, speed_ = 0, maxSpeed_ = 0;
  float acceleration_ = 0;              // of the flight, and after a hit also of the growth
  float maxScale_ = 1, scaleTime_ = 1;  // at the end of the flare, and until then
  bool scaleCollision_ = false;

  bool hasHit_ = false;
  float growthSpeed_ = 0;
  float opacity_ = 0;  // finer than the node's
};
