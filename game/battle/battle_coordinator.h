#pragma once

// Runs one battle. There is none yet, so nobody ever gets one.
class BattleCoordinator {
 public:
  static BattleCoordinator* Get() { return nullptr; }
  float GetSlotMotionTimeScale() const { return 1; }
  void ConsumeOneOffManaRecovery(bool) {}
};
