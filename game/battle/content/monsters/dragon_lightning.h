#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"

// A beam that strikes from its place to where the ship is, a moment after it can be seen.
class BattleDragonLightning : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  float beforeDelay_ = 0, timer_ = 0;
  bool isArmed_ = false;
};

// Sends out beams, or other shots, at set times, each aimed at its target.
class BattleDragonChainLightning : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  struct PatternData {
    std::string templateId;
    float time, maxPosXDiff;
  };

  bool IsTargetKept() const;
  void SearchTarget();
  void Shoot(const PatternData& pattern);
  float CalcTargetPosX(float x, float maxDiff) const;

  std::vector<PatternData> patterns_;
  float searchAngle_ = 0;  // to either side of where it looked at first; 0 doesn't aim
  int maxGradeToCompare_ = 0;
  bool bodyRotation_ = false;  // it turns with its shots
  bool changeScaleY_ = true;   // the shots reach from it to the target
  bool attackeeStateCheck_ = false;

  float timer_ = 0, initRotation_ = 0;
  EntityRef target_;
  std::optional<float> lastTargetX_;  // at which it aimed before; none when it didn't
};
