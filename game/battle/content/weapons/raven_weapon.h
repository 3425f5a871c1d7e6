#pragma once

#include <string>
#include <vector>

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"

// A weapon with levels. Time and power-ups raise it, every hit on the ship lowers it; each level has a weapon
// of its own, which fires by itself.
class BattleRavenWeapon : public BattleEntityControl {
 public:
  explicit BattleRavenWeapon(BattleEntity* entity);
  void Prepare() override;
  void Finalize() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  struct PowerUpData {
    std::string weaponId, effectId;
    float changeTime;  // before this level is reached from the one below
  };

  int GetMaxLevel() const { return static_cast<int>(levels_.size()); }
  void Rise();
  void Fall();
  void WeaponChange();
  void RemoveWeapon();
  void SpawnEffect();
  BattleEntity* SpawnHere(const std::string& templateId);

  std::vector<PowerUpData> levels_;
  int level_ = 0;  // 0: no weapon
  float levelTime_ = 0;
  EntityRef weapon_;
  bool showsEffectWhenHurt_ = false;
};
