#pragma once

#include <memory>

#include "game/battle/content/movement/caret_move_module.h"
#include "game/battle/content/movement/scale_modules.h"
#include "game/battle/entity/entity_control.h"

// A thundercloud that drifts to and fro. It strikes when the pilot collects an element: a cloud of water the
// light, a cloud of light the water. A big one stays with its maker and brings bad weather: the clouds that
// this one makes from then on are dark, and strike by themselves.
class BattleCloudControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  enum Direction { kNone, kLeft, kRight };

  void BeginToDrift();
  void Drift(float dt);
  void LeaveInTime(float dt);
  bool IsStruckBy(BattleLooteeEffect::Define loot) const;
  void Transform();
  void LightningSpawn();

  BattleCaretMoveModule swing_{GetEntity()};  // only its height counts
  std::unique_ptr<BattleAppearScaleModule> appear_;
  float turnGap_ = 0, speed_ = 0, lifeTime_ = 0;
  float transformDelay_ = 0, leaveDelay_ = 0;
  bool isBig_ = false, isDark_ = false, canTransform_ = true;
  bool strikesAlways_ = false;  // otherwise once

  Direction direction_ = kNone;
  float elapsed_ = 0, outsideTime_ = 0;
  bool hasStruck_ = false, hasTransformed_ = false, shallTransform_ = false;
};
