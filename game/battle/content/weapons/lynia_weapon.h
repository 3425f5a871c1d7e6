#pragma once

#include <array>
#include <string>

#include "game/battle/entity/entity_control.h"

// Fires shots of the element that the player collected last.
class BattleLyniaWeapon : public BattleEntityControl {
 public:
  explicit BattleLyniaWeapon(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  enum Element : int { kFire = 0, kWater = 1, kLight = 2, kNone = 3 };

  // That of the friend's card; kNone when nobody knows it.
  static Element GetFriendElement();

  std::array<std::string, 4> shotIds_;  // by element
  float elementDuration_ = 0, interval_ = 0;
  bool isPowerUp_ = false;

  Element element_ = kNone;
  float elementTime_ = 0, shotTime_ = 0;
};
