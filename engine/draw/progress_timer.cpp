/*
 * Draws the part of a sprite's picture that a percentage calls for. GetSpan turns the percentage
 * into a range on each axis, and Draw cuts the sprite's quad to those ranges, in position and
 * texture alike, so the picture is cropped rather than squeezed. The sprite supplies quad,
 * texture, blending and shader; the timer supplies colour and opacity.
 */
#include "engine/draw/progress_timer.h"

#include <algorithm>

namespace engine {

Ref<ProgressTimer> ProgressTimer::create(Sprite* picture) {
  auto timer = MakeInitialised<ProgressTimer>();
  timer->sprite_ = picture;
  if (picture) timer->SetContentSize(picture->GetContentSize());
  return timer;
}

ProgressTimer::ProgressTimer() {
  SetAnchor({0.5f, 0.5f});
}

void ProgressTimer::SetPercentage(float percentage) {
  percentage_ = std::clamp(percentage, 0.f, 100.f);
}

namespace {

// The part of one axis that shows, from 0 to 1.
struct Span {
  float low, high;
};

// An axis that does not change shows whole; the bar grows from the midpoint to both ends.
Span GetSpan(float midpoint, float changeRate, float shown) {
  // With rate 1, midpoint 0.5 and 0.4 shown, the length is 0.4 and the span 0.3 to 0.7. Rate 0
  // gives 0 to 1.
  const float length = 1 - changeRate * (1 - shown);
  const float low = midpoint * (1 - length);
  return {low, low + length};
}

float Between(float from, float to, float part) {
  return from + (to - from) * part;
}

}  // namespace

void ProgressTimer::Draw(Renderer& renderer) {
  // At 0 percent an axis with rate 0 would still show whole, so nothing is drawn.
  if (!sprite_ || !sprite_->GetTexture() || percentage_ <= 0) return;
  const Vertex* whole = sprite_->GetQuad();
  const Span x = GetSpan(midpoint_.x, changeRate_.x, percentage_ / 100);
  const Span y = GetSpan(midpoint_.y, changeRate_.y, percentage_ / 100);

  const auto at = [&](float partX, float partY) {
    Vertex vertex = whole[0];
    const auto mix = [&](auto get) {
      // Blends along the lower edge, along the upper edge, then between the two. As u and v come
      // from all four corners, rotated atlas frames work too.
      return Between(Between(get(whole[0]), get(whole[1]), partX),
                     Between(get(whole[2]), get(whole[3]), partX), partY);
    };
    vertex.position = {mix([](const Vertex& v) { return v.position.x; }),
                       mix([](const Vertex& v) { return v.position.y; })};
    vertex.u = mix([](const Vertex& v) { return v.u; });
    vertex.v = mix([](const Vertex& v) { return v.v; });
    return vertex;
  };
  Vertex part[4] = {at(x.low, y.low), at(x.high, y.low), at(x.low, y.high), at(x.high, y.high)};
  SetQuadColor(part, GetColor(), Node::GetOpacity());
  renderer.DrawQuads(part, 1, sprite_->GetTexture(), sprite_->GetBlendFunction(), sprite_->GetShader());
}

}  // namespace engine
