#pragma once

#include <set>
#include <string>

#include "game/battle/content/weapons/flight_law.h"
#include "game/battle/entity/entity_control.h"

// A shock wave that flies straight on, through everything. A hawk may aim it once, at a strong enemy.
class BattleSonicBoom : public BattleEntityControl {
 public:
  explicit BattleSonicBoom(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void AimAt(const BattleEntity* target);
  void MarkHit(int targetId);

  FlightLaw flight_;
  float lifeTime_ = 0;  // 0: no end
  std::string spawnedAtHit_;
  std::set<int> hitIds_;
};
