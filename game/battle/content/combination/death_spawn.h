#pragma once

#include "game/battle/content/combination/card_combination_agent.h"

// Monsters that burn when they fall burst into flames. With the emblem of ice beside it only one of them
// answers to a monster that burns and is frozen: this one to even ids.
class BattleBurnDeathSpawnCCAgent : public BattleCardCombinationAgent {
 public:
  using BattleCardCombinationAgent::BattleCardCombinationAgent;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
};

// Monsters that are frozen when they fall burst into ice.
class BattleFreezeDeathSpawnCCAgent : public BattleCardCombinationAgent {
 public:
  using BattleCardCombinationAgent::BattleCardCombinationAgent;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 protected:
  virtual bool HasRoom() const { return true; }
};

// The same with something that stays, of which only so many may live.
class BattleFreezeDeathSpawnTwoCCAgent : public BattleFreezeDeathSpawnCCAgent {
 public:
  using BattleFreezeDeathSpawnCCAgent::BattleFreezeDeathSpawnCCAgent;

 private:
  bool HasRoom() const override;
};
