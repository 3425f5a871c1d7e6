#pragma once

#include <memory>
#include <string>

#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/entity_control.h"

// Calls lightning down before the ship, at the height where its nova hits the most.
class BattleCallLightning : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  engine::Vec2 CalcGeneratePos(engine::Vec2 player);
  BattleEntity* FindEnemyAbove(engine::Vec2 player);
  static int GetMonsterCount(const BaseCollisionShape* shape);

  std::string lightning_, nova_, flash_;  // templates
  std::unique_ptr<BaseCollisionShape> novaShape_;
  float defaultHeight_ = 0;
};
