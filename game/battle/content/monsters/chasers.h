#pragma once

#include <memory>

#include "game/battle/content/movement/entrance_module.h"
#include "game/battle/entity/entity_control.h"

// The falling speed of a monster that chases the player: hits slow it down for a moment, and it rises once
// the monster passes him.
class ChaseSpeed : public BattleObject {
 public:
  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
  void Update(float dt);
  void Recover() { stiffLeft_ = 0; }
  float GetSlowed(float dt) const { return stiffLeft_ > 0 ? dt * stiffFactor_ : dt; }
  void Rise(float extra);  // a step each frame

  float speed = 0;

 private:
  float limit_ = 0;
  float stiffTime_ = 0, stiffFactor_ = 1, stiffLeft_ = 0;
};

// Falls, steers to the player's side, leans into it, and rushes past him.
class BattleTrackingMonster : public BattleEntityControl {
 public:
  explicit BattleTrackingMonster(BattleEntity* entity) : BattleEntityControl(entity), chase_(entity) {}
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  enum State { kEnter, kPass, kTrack };

  void Pass(float dt);
  void Track(float dt);
  engine::Vec2 Steer(engine::Vec2 position, engine::Vec2 player, float dt);

  std::unique_ptr<BattleEntranceModule> entrance_;  // or none
  ChaseSpeed chase_;
  float steeringDepth_ = 0, passHeight_ = 0, passSpeedUp_ = 0;
  float mostSlope_ = 0, tiltAngle_ = 0;
  bool isTirelessInPassing_ = false;
  State state_ = kTrack;
};

// Comes nearer, waits, and comes nearer again; the weaker, the smaller.
class BattleSteadyEncloser : public BattleEntityControl {
 public:
  explicit BattleSteadyEncloser(BattleEntity* entity) : BattleEntityControl(entity), chase_(entity) {}
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  enum State { kEnter, kApproach, kStop };

  void ChangeState(const BattleEntity* player);
  void Approach(const BattleEntity* player, float dt);
  void Size();

  std::unique_ptr<BattleEntranceModule> entrance_;  // or none
  ChaseSpeed chase_;
  float approachTime_ = 0, stopTime_ = 0, mostSlope_ = 0;
  State state_ = kApproach;
  float timer_ = 0;
};

// Wanders down, and turns after the player the more, the higher it is. It doesn't stand still when all others
// do.
class BattleSpector : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  void ChooseTurn();

  float lifeTime_ = 0, speed_ = 0, acceleration_ = 0;
  float turnInterval_ = 0, turnSpeed_ = 0, mostAngle_ = 0;
  float heading_ = 0, turnTimer_ = 0;
  float turn_ = 0;  // 1 clockwise, -1 the other way
};
