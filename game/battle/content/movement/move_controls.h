#pragma once

#include "game/battle/content/movement/move_component.h"
#include "game/battle/entity/entity_ref.h"

// Goes to and fro between the window's sides.
class BattlePatrolComp : public BattleMoveControl {
 public:
  using BattleMoveControl::BattleMoveControl;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  BattleMoveControlType::Define GetType() const override { return BattleMoveControlType::kPatrol; }

 private:
  float margin_ = 0, speed_ = 0;
  bool toLeft_ = false;
};

// Waits, flies to another height and back, and waits again.
class BattleRushComp : public BattleMoveControl {
 public:
  using BattleMoveControl::BattleMoveControl;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  BattleMoveControlType::Define GetType() const override { return BattleMoveControlType::kRush; }

 private:
  enum State { kWaiting, kRushing, kReturning };

  // True when it was there already.
  bool FlyTo(float goal, float from, float dt);

  State state_ = kWaiting;
  float home_ = 0, target_ = 0, speed_ = 0, delay_ = 0, timer_ = 0;
};

// Pulls whatever is affected by black holes. It does not move.
class BattleBlackHoleComp : public BattleMoveControl {
 public:
  using BattleMoveControl::BattleMoveControl;
  void Prepare(const TemplateReader&) override {}
  void Update(float) override {}
  BattleMoveControlType::Define GetType() const override { return BattleMoveControlType::kBlackHole; }
};

// Is pulled into near black holes, and held there for moments. Nothing else moves it meanwhile.
class BattleAffectedByBlackHole : public BattleMoveControl {
 public:
  using BattleMoveControl::BattleMoveControl;
  void Prepare(const TemplateReader&) override {}
  void Update(float dt) override;
  BattleMoveControlType::Define GetType() const override {
    return BattleMoveControlType::kAffectedByBlackHole;
  }

  BattleEntity* GetAffectedBlackHole() const { return hole_.Get(); }

 private:
  void Feel(BattleEntity* hole, float dt);

  EntityRef hole_;
  bool isCaptured_ = false;
  float heldTime_ = 0;
};
