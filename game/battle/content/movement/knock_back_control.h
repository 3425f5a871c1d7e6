#pragma once

#include <memory>
#include <string>

#include "game/battle/content/movement/entrance_module.h"
#include "game/battle/entity/entity_control.h"

// Comes down slowly while it attacks; hits throw it back up.
class BattleKnockBackControl : public BattleEntityControl {
 public:
  explicit BattleKnockBackControl(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void Enter(float dt);
  void Attack();
  void Descend(float dt);
  void FlyBack();

  float speed_ = 0, lowestY_ = 0;
  float distance_ = 0, duration_ = 0;  // of the way back
  std::string attackId_;
  float attackInterval_ = 0;

  std::unique_ptr<BattleEntranceModule> entrance_;  // until it has ended
  bool isKnockedBack_ = false;
  float elapsed_ = 0, lastAttackTime_ = 0, hitTime_ = 0;
  engine::Vec2 hitPosition_;
};
