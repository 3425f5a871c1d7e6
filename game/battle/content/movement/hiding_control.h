#pragma once

#include <string>

#include "game/battle/entity/entity_control.h"

// Fades away below one height and comes back above another, or the other way round, while somebody of a
// species lives. Something else moves it.
class BattleHidingControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  struct Line {
    float y, variation;  // of the opacity in each frame beyond the line
  };
  // The one that it has passed last, or none.
  const Line* GetPassedLine() const;
  void Fade(float variation);

  std::string species_, spawnedOnce_;
  Line fadingOut_{}, fadingIn_{};
  bool isRising_ = false;
  float opacity_ = 255;  // steps may be smaller than the node's
};
