#pragma once

#include "engine/draw/sprite.h"

namespace engine {

// A bar: the part of a sprite's picture that a percentage shows.
class ProgressTimer : public Node {
 public:
  static Ref<ProgressTimer> create(Sprite* picture);
  ProgressTimer();

  float GetPercentage() const { return percentage_; }
  void SetPercentage(float percentage);  // held between 0 and 100
  // Where the bar grows from and along which axes: (0, 0) and (1, 0) fill from the left.
  void SetMidpoint(Vec2 midpoint) { midpoint_ = midpoint; }
  void SetChangeRate(Vec2 rate) { changeRate_ = rate; }

  bool TakesColor() const override { return true; }
  void Draw(Renderer& renderer) override;

 private:
  Ref<Sprite> sprite_;
  float percentage_ = 0;
  Vec2 midpoint_{0, 0}, changeRate_{1, 0};
};

}  // namespace engine
