#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/battle/battle_hud.h"
#include "game/battle/content/combination/card_combination_agent.h"

// The emblems that the player took into the battle.
class ActiveEmblems {
 public:
  void Prepare(const std::vector<int>& numbers);  // at most four count
  void Clear();

  const BattleCardCombinationData* Get(int no) const;  // none for one that isn't active
  const BattleCardCombinationData* FindUnique(BattleCardCombinationData::Type type) const;
  BattleCardCombinationAgent* GetAgent(BattleCardCombinationData::Type type) const;  // the first one
  const std::vector<std::unique_ptr<BattleCardCombinationAgent>>& GetAgents() const { return agents_; }

  void ShowSlots(BattleHud* hud) const;

 private:
  std::map<int, BattleCardCombinationData> data_;
  std::vector<std::unique_ptr<BattleCardCombinationAgent>> agents_;
  std::array<std::string, BattleHud::kEmblemSlots> pictures_;
};
