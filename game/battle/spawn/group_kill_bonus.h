#pragma once

#include <set>
#include <vector>

#include "game/battle/entity/entity_control.h"

// Watches some monsters of a group, and pays in time, gold and score when all of them are killed
// ("monster_group_kill_bonus").
class BattleMonsterGroupKillBonus : public BattleEntityControl {
 public:
  explicit BattleMonsterGroupKillBonus(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void HearGroup(const BattleEntityEventData& event);
  void HearMonster(BattleEntity* monster, const BattleEntityEventData& event);
  void Watch(BattleEntity* monster);
  void Forget(BattleEntity* monster);
  void Pay();
  void PayGold() const;
  void PayScore() const;

  // -- Data
  float timeBonus_ = 0;
  bool includeSpawned_ = false;          // also what the monsters make
  bool noDisappearTermination_ = false;  // who gets away may
  bool targetIsChampion_ = false;        // pays time only
  bool customGoldMaking_ = false;
  int goldAmount_ = 0;

  std::vector<int> watchedIndices_;
  size_t appearedCount_ = 0;
  std::set<int> alive_;
  bool isTerminated_ = false;
  engine::Vec2 lastKillPoint_;
};
