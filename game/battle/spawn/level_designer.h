#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/battle/entity/battle_event_handler.h"
#include "game/battle/spawn/monster_generator.h"

// Decides which monsters appear when, and which champion's fall ends a phase.
class BattleLevelDesigner : public BattleEntityEventHandler {
 public:
  void Prepare();  // reads the waves of the battle that begins
  void Update(float dt);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  std::vector<std::unique_ptr<BattleMonsterGenerator>> generators_;
  std::map<std::string, float> phaseElevatingMonsters_;  // with the seconds that they give
};
