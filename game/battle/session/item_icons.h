#pragma once

#include <optional>

#include "game/battle/battle_hud.h"
#include "game/battle/entity/entity_ref.h"

// The battle items that the player took along, beside the gauge. Each shows when it is at work.
class ItemIcons {
 public:
  void Make(const BattleHud& hud);
  void ShowShield(bool isUp);
  void ShowRecoveryUsed();

 private:
  EntityRef shield_, recovery_;
  std::optional<bool> isShieldUp_;  // as shown last
};
