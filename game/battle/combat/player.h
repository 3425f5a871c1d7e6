#pragma once

#include "game/battle/combat/finger_follower.h"
#include "game/battle/combat/ship_tilt.h"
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
  void OnFingerMoved(engine::Vec2 way);
  void UpdateInvincibility(float dt);
  void UpdateVisualize(float dt);
  void BecomeInvincibleFor(float seconds);

  // What it collects
  void OnLooted(const Looted& loot);
  void GainGoldByEmblems(BattleLooteeEffect::Define elemental);
  void GainMagnet(float seconds);
  void GainShield(float seconds);
  void DropBomb();
  void WearBuff(const char* templateId);

  Ref<FingerFollower> finger_;
  ShipTilt tilt_;
  float targetX_ = 0, invincibleTime_ = 0;
  bool frozen_ = false;
};
