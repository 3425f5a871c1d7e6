#pragma once

#include <optional>
#include <string>

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"

// A bolt from where it is made to its target. Nobody sees it before somebody aims it.
class BattleLightning : public BattleEntityControl {
 public:
  explicit BattleLightning(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void Aim(const AimAtTarget& aim);
  void StrikeAt(const BattleEntity* target);
  void StartFromSource();
  void SetVisible(bool visible);

  float chargeTime_ = 0, activeTime_ = 0, elapsed_ = 0;
  bool followsSource_ = false, needsNoTarget_ = false;
  std::string startEffect_, targetEffect_;

  bool isAimed_ = false, isFirst_ = false;
  EntityRef source_;
  std::optional<engine::Vec2> targetPoint_;
};
