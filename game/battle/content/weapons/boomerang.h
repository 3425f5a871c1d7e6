#pragma once

#include "game/battle/entity/entity_control.h"

// Flies up, rests below the window's upper edge and falls back. Who catches it may throw it again. Every hit
// holds it for a moment.
class BattleBoomerang : public BattleEntityControl {
 public:
  explicit BattleBoomerang(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  enum MovePhase { kUp, kPause, kDown, kAway };

  void ReadHitRules(const TemplateReader& data);
  void Throw();
  void Move(float dt);
  bool IsCaught() const;

  float throwSpeed_ = 0, deceleration_ = 0, pauseTime_ = 0, turnSpeed_ = 0;
  float refireProbability_ = 0, freezeTime_ = 0, windowCheckDelay_ = 0;
  bool turnsFasterWhenFrozen_ = false;

  MovePhase phase_ = kUp;
  float speed_ = 0, pauseLeft_ = 0, freezeLeft_ = 0, elapsed_ = 0;
};
