#pragma once

#include "game/app/noise.h"
#include "game/battle/entity/template_reader.h"

// How thick a beam is: it grows while it charges, then flashes and fades.
class BeamPulse {
 public:
  void Prepare(const TemplateReader& data, bool flickers);
  void Update(float dt);
  bool IsActive() const { return isActive_; }  // charged, so that it hurts
  bool IsOver() const { return elapsed_ > chargeTime_ + activeTime_; }

  float GetThickness() const;  // of 1
  float GetTremor() const;     // weaker and weaker, to either side; 0 until it is active

 private:
  float chargeTime_ = 0, activeTime_ = 0, elapsed_ = 0;
  bool flickers_ = false, isActive_ = false;
  Noise1DGenerator noise_;
};
