#pragma once

#include <memory>

#include "engine/draw/blend.h"
#include "engine/draw/texture.h"
#include "engine/scene/node.h"

namespace engine {

// The trail behind something that moves. It begins at the first position set after it was added, and stays in
// place in the parent's space.
class MotionStreak : public Node {
 public:
  static Ref<MotionStreak> create(float fadeSeconds, float minimumSegment, float stroke, Color color,
                                  Texture* texture);
  MotionStreak();
  ~MotionStreak() override;

  float GetFadeTime() const;
  Texture* GetTexture() const;
  void SetTexture(Texture* texture);
  BlendFunction GetBlendFunction() const { return blend_; }
  void SetBlendFunction(BlendFunction blend) { blend_ = blend; }
  void ResetTrail();

  bool TakesColor() const override { return true; }
  void OnEnter() override;
  void Draw(Renderer& renderer) override;

 private:
  struct Trail;
  void Step(float dt);

  std::unique_ptr<Trail> trail_;
  BlendFunction blend_;
};

}  // namespace engine
