#pragma once

#include <set>
#include <unordered_map>

#include "game/battle/content/combination/card_combination_agent.h"

// Damage of one kind gathers on each monster. When it is more than the threshold, and the last time is long
// enough ago, something strikes the monster; what that strikes itself does not count.
class AccumulatedSpawnAgent : public BattleCardCombinationAgent {
 public:
  explicit AccumulatedSpawnAgent(const BattleCardCombinationData& data);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
  void Update(float dt) override;

 protected:
  void Gather(BattleEntity* target, int damage, BattleSkillType::Define skillType);
  bool IsFamily(const BattleEntity* attacker) const;  // made by the emblem, or by what it made

  float threshold_, coolTime_;

 private:
  struct TargetData {
    int damage = 0;
    float sinceLastSpawn = 0;
  };
  std::unordered_map<int, TargetData> targets_;  // by their ids
  std::set<int> family_;
};

// Hits of light call lightning.
class BattleLightAccumSpawnCCAgent : public AccumulatedSpawnAgent {
 public:
  using AccumulatedSpawnAgent::AccumulatedSpawnAgent;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
  void UpdateData(const Battle::Ability::Component* playerAbilities) override;
};

// What burns for long goes up in flames. The more burns one target can bear, the more it takes.
class BattleBurnAccumSpawnCCAgent : public AccumulatedSpawnAgent {
 public:
  using AccumulatedSpawnAgent::AccumulatedSpawnAgent;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
  void UpdateData(const Battle::Ability::Component* playerAbilities) override;
};
