#pragma once

// What all weapons of the ship ask before they fire.
struct BattleIsPossibleFiredModule {
  static bool IsPossibleFired();
  // The basic weapon and the one for power-ups take turns.
  static bool IsTurnOf(bool powerUpWeapon);
};
