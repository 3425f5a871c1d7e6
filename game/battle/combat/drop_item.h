#pragma once

#include <string>

#include "game/battle/entity/entity_control.h"

// Something to collect: thrown up, it falls to the ship's height, a little aside, or flies to the ship by
// magnet ("control_class" "drop_item"). A monster's magic may shrink it or hold it in the air.
class BattleDropItem : public BattleEntityControl {
 public:
  // What a magic wants of it: the value of its variable "drop_item_state".
  enum State : int { kFly = 1, kDwindle = 2, kHeld = 3, kReleased = 4, kDwindleForChange = 5 };
  static inline const std::string kStateVariable = "drop_item_state";
  static inline const std::string kScaleVariable = "drop_item_scale";  // to which it shrinks

  explicit BattleDropItem(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  enum class Mode { kFlying, kDwindling, kHeld };

  void InitializeSpeed();
  float PickTarget(float reach) const;
  void ObeyMagic();
  void UpdateDwindlingScale();
  void UpdatePos(float dt);
  float GetAirResistance() const;
  bool IsInGoldMagnet(const BattleEntity& player) const;
  engine::Vec2 PullToPlayer(const BattleEntity& player, engine::Vec2 step) const;

  bool speedYRandomize_ = false, posXRandomize_ = false, dwindlingEnable_ = true;
  float speedScale_ = 1;
  float flightTime_ = 0;  // down to the ship's height
  engine::Vec2 velocity_, launchPos_;
  Mode mode_ = Mode::kFlying;
  float modeTimer_ = 0;
  float dwindleScale_ = 1;
  bool magnetLocked_ = false;  // it never lets go again
};

// Holds a drop item in the air until somebody destroys it ("control_class" "drop_item_stopper_helper").
class BattleDropItemStopperHelper : public BattleEntityControl {
 public:
  explicit BattleDropItemStopperHelper(BattleEntity* entity);
  void Prepare() override {}
  void UpdateControl(float) override {}
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
};
