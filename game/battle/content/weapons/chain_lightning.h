#pragma once

#include <string>
#include <vector>

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/nearest_enemy.h"

// Lightning that jumps from enemy to enemy, upwards as long as there is one.
class BattleChainLightning : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  struct Bolt {
    float length;  // for which it is drawn
    std::string templateId;
  };

  BattleEntity* FindShortestMonster(engine::Vec2 point);
  // False when there can't be another one.
  bool MakeLightning(const BattleEntity* target, bool first);
  std::string ChooseBolt(const BattleEntity* target) const;

  std::vector<Bolt> bolts_;
  int count_ = 0, remaining_ = 0;
  bool needsMaker_ = false, needsTarget_ = false;
  Util::FindNearestEnemyParam search_;

  // Where the next bolt begins, and how the last one lay
  engine::Vec2 point_;
  float angle_ = 0;
};
