#pragma once

#include <string>

#include "game/battle/content/weapons/projectile.h"

// A shot that force and spin generators push about and turn while they are active.
class BattleDynamicProjectile : public BattleProjectile {
 public:
  using BattleProjectile::BattleProjectile;
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  template <class Registration>
  void RegisterOnce(bool& isRegistered, const std::string& species);
  void Spin(float dt);

  bool knowsForceGenerator_ = false, knowsSpinGenerator_ = false;
  FlightLaw::Push ownPush_;
  bool isSpun_ = false;
  float ownSpin_ = 0, minSpin_ = 0, maxSpin_ = 0;
  float spinAcceleration_ = 0, gainedSpin_ = 0;
};
