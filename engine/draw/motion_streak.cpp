#include "engine/draw/motion_streak.h"

namespace engine {

struct MotionStreak::Trail {
  float fadeSeconds = 0;
  Ref<Texture> texture;
};

Ref<MotionStreak> MotionStreak::create(float fadeSeconds, float, float, Color color, Texture* texture) {
  auto streak = MakeInitialised<MotionStreak>();
  streak->trail_->fadeSeconds = fadeSeconds;
  streak->SetColor(color);
  streak->SetTexture(texture);
  return streak;
}
MotionStreak::MotionStreak() : trail_(std::make_unique<Trail>()) {}
MotionStreak::~MotionStreak() = default;
float MotionStreak::GetFadeTime() const {
  return trail_->fadeSeconds;
}
Texture* MotionStreak::GetTexture() const {
  return trail_->texture.get();
}
void MotionStreak::SetTexture(Texture* texture) {
  trail_->texture = texture;
}
void MotionStreak::ResetTrail() {}
void MotionStreak::OnEnter() {
  Node::OnEnter();
}
void MotionStreak::Draw(Renderer&) {}
void MotionStreak::Step(float) {}

}  // namespace engine
