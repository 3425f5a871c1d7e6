#pragma once

#include <string>

#include "game/app/noise.h"
#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"
#include "game/battle/entity/nearest_enemy.h"

// A sword that thinks for itself: it picks an enemy, aims, and slashes across him from one side and the
// other. It keeps its speed in slow motion.
class BattleFlyingSword : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;
  void Finalize() override { DestroyTrail(); }

 private:
  enum State { kSearch, kAim, kSlash };

  void ChangeState(State state);
  void ResetSearchCycle();
  void SearchTarget();
  bool IsValidTarget() const;
  void BeginSlash();
  void Slash();
  engine::Vec2 GetSlashPos(float t) const;  // from 0 to 1
  void CreateTrail();
  void DestroyTrail();

  float lifeTime_ = 0, minSearch_ = 0, maxSearch_ = 0, aimTime_ = 0, slashTime_ = 0;
  float slashAngle_ = 0, slashReach_ = 0, slashSpread_ = 0;  // how much slashes differ, and their half length
  std::string trailTemplate_;
  Util::FindNearestEnemyParam search_;

  State state_ = kSearch;
  float stateTime_ = 0, searchCycle_ = 0;
  EntityRef target_, trail_;
  enum { kNoSide, kFromLeft, kFromRight } side_ = kNoSide;
  engine::Vec2 center_, offset_, half_;  // of the slash
  engine::Vec2 goal_;
  SmoothFloat x_, y_;
};
