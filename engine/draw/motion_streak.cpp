/*
 * Draws a fading ribbon along the way a node has moved. Step ages the recorded points, drops the
 * expired ones and appends the node's position; Draw joins neighbouring points with quads. The
 * points are in the parent's space, oldest first, and the texture is laid along them in that
 * order.
 */
#include "engine/draw/motion_streak.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/draw/renderer.h"

namespace engine {

struct MotionStreak::Trail {
  struct Point {
    Vec2 position;  // in the parent
    float age = 0;
  };

  float fadeSeconds = 0, minimumSegment = 0, stroke = 0;
  Ref<Texture> texture;
  std::vector<Point> points;  // the oldest first
  bool begun = false;
  Vec2 waitsAt;  // it begins when it has left the place at which it was added
};

Ref<MotionStreak> MotionStreak::create(float fadeSeconds, float minimumSegment, float stroke, Color color,
                                       Texture* texture) {
  auto streak = MakeInitialised<MotionStreak>();
  streak->trail_->fadeSeconds = std::max(fadeSeconds, 0.f);
  // One point a frame: a trail in flight needs no more memory.
  streak->trail_->points.reserve(static_cast<size_t>(std::min(streak->trail_->fadeSeconds, 4.f) * 60) + 2);
  streak->trail_->minimumSegment = minimumSegment;
  streak->trail_->stroke = stroke;
  streak->SetColor(color);
  streak->SetTexture(texture);
  return streak;
}

MotionStreak::MotionStreak() : trail_(std::make_unique<Trail>()) {}
// Defined here because the unique_ptr can only delete Trail where the type is complete.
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

// A node added at (0, 0) and then put at (100, 50) starts its trail at (100, 50), with no streak
// from the origin.
void MotionStreak::ResetTrail() {
  trail_->points.clear();
  trail_->begun = false;
  trail_->waitsAt = GetPosition();
}

void MotionStreak::OnEnter() {
  Node::OnEnter();
  ResetTrail();
  Schedule(&MotionStreak::Step);
}

void MotionStreak::Step(float dt) {
  Trail& trail = *trail_;
  for (Trail::Point& point : trail.points) point.age += dt;
  // Comes before the returns below, so that the trail also fades while the node stands still.
  std::erase_if(trail.points, [&](const auto& point) { return point.age >= trail.fadeSeconds; });

  const Vec2 position = GetPosition();
  // Stays true once set, even if the node comes back to where it waited.
  trail.begun |= position != trail.waitsAt;
  if (!trail.begun || trail.fadeSeconds <= 0) return;
  if (!trail.points.empty()) {
    const Vec2 step = position - trail.points.back().position;
    // The floor of 0.01 keeps points from coinciding, which would leave a segment without a
    // direction.
    if (std::hypot(step.x, step.y) < std::max(trail.minimumSegment, 0.01f)) return;
  }
  trail.points.push_back({position});
}

void MotionStreak::Draw(Renderer& renderer) {
  const Trail& trail = *trail_;
  if (!trail.texture || trail.points.size() < 2) return;
  const Transform own = renderer.GetTransform();
  // The points are already in the parent's space; the node's own transform would move them a
  // second time.
  renderer.SetTransform(GetParent() ? GetParent()->GetTransformToWindow() : Transform{});

  const int last = static_cast<int>(trail.points.size()) - 1;
  // Half the stroke, across the way at a point.
  const auto getAcross = [&](int i) {
    // The direction runs from the previous point to the next, or to the point itself at either
    // end, so adjoining quads share an edge. For a way of (10, 0) and a stroke of 8 the result is
    // (0, 4).
    const Vec2 way = trail.points[std::min(i + 1, last)].position - trail.points[std::max(i - 1, 0)].position;
    const float length = std::max(std::hypot(way.x, way.y), 0.001f);
    return Vec2{-way.y, way.x} * (trail.stroke / 2 / length);
  };
  Vertex quad[4];
  const auto setEnd = [&](int i, Vertex& left, Vertex& right) {
    const Vec2 place = trail.points[i].position, across = getAcross(i);
    const float life = 1 - trail.points[i].age / trail.fadeSeconds;
    Vertex colored[4];
    SetQuadColor(colored, GetColor(), static_cast<uint8_t>(Node::GetOpacity() * std::clamp(life, 0.f, 1.f)));
    left = right = colored[0];
    left.position = place + across;
    right.position = place - across;
    left.u = 0;
    right.u = 1;
    // The oldest point gets v = 1, the newest 0.
    left.v = right.v = 1 - static_cast<float>(i) / last;
  };
  for (int i = 0; i < last; ++i) {
    setEnd(i, quad[0], quad[1]);
    setEnd(i + 1, quad[2], quad[3]);
    renderer.DrawQuads(quad, 1, trail.texture.get(), blend_);
  }
  renderer.SetTransform(own);
}

}  // namespace engine
