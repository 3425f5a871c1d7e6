#pragma once

#include "game/battle/entity/battle_event_handler.h"

// Decides which monsters appear when, and when a phase ends.
class BattleLevelDesigner : public BattleEntityEventHandler {
 public:
  void Prepare();
  void Update(float dt);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
};
