#pragma once

#include "engine/scene/node.h"
#include "game/battle/entity/entity_control.h"

// The ship under the player's finger ("control_class" "player"). A finger only moves its target; the next
// update follows.
class BattlePlayer : public BattleEntityControl {
 public:
  explicit BattlePlayer(BattleEntity* entity);
  ~BattlePlayer() override;
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  Ref<engine::Node> finger_;  // passes touches on
  float targetX_ = 0, invincibleTime_ = 0;
};
