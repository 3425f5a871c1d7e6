#pragma once

#include <string>

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"

// Two beams that sweep across each other, from their maker's sides and back.
class BattleSpinLaserControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;
  void Finalize() override;

 private:
  struct LaserElement {
    std::string templateId;
    float side;  // -1 begins on the left, 1 on the right
    EntityRef laser;
  };
  void Place(const LaserElement& element);

  LaserElement lower_{"", -1, {}}, upper_{"", 1, {}};
  bool hasBegun_ = false;
  float cycle_ = 0, amplitude_ = 0, phase_ = 0;  // half a cycle brings each to the other side
};
