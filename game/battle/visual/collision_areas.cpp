/*
 * Draws the outlines of collision shapes while the developer switch is on. Draw goes through the
 * entities of the playground, DrawOutline turns a shape into corners, and DrawLine fills a thin
 * rectangle from one corner to the next.
 */
#include "game/battle/visual/collision_areas.h"

#include "engine/draw/renderer.h"
#include "game/app/common_vars.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/collision_shape.h"

namespace {

using engine::Vec2;

constexpr engine::Color kHits{255, 79, 94}, kIsHit{43, 108, 255}, kCollects{30, 160, 90};

void DrawLine(engine::Renderer& renderer, Vec2 from, Vec2 to, engine::Color color) {
  const engine::Transform outer = renderer.GetTransform();
  const float length = Distance(from, to);
  // Two points that coincide have no direction; without the fallback this would divide by zero.
  const Vec2 way = length > 0 ? (to - from) * (1 / length) : Vec2{1, 0};
  // The rectangle lies along the x axis; this turns it into the direction of the line and moves it
  // to its start. The outer transform is put back below, or the next line would build on this one.
  renderer.SetTransform(engine::Transform{way.x, way.y, -way.y, way.x, from.x, from.y}.Then(outer));
  renderer.FillRect({0, -1.5f, length, 3}, color, 255);
  renderer.SetTransform(outer);
}

// A circle has 24 corners here, turned boxes are no trouble either.
void DrawOutline(engine::Renderer& renderer, const BaseCollisionShape& shape, float rotation,
                 engine::Color color) {
  const bool isCircle = shape.GetType() == BaseCollisionShape::kCircle;
  const Vec2 half{shape.GetSize().width * shape.GetScale().x / 2,
                  shape.GetSize().height * shape.GetScale().y / 2};
  const int corners = isCircle ? 24 : 4;
  const auto getCorner = [&](int i) {
    if (isCircle) return shape.GetCenter() + AngleToDirection(i * 360.f / corners) * half.x;
    // Corners 0 to 3 are (+x, -y), (+x, +y), (-x, +y) and (-x, -y); corner 4 equals corner 0,
    // which closes the outline.
    const Vec2 corner{i % 4 < 2 ? half.x : -half.x, i % 4 == 1 || i % 4 == 2 ? half.y : -half.y};
    return shape.GetCenter() + Turned(corner, rotation);
  };
  for (int i = 0; i < corners; ++i) DrawLine(renderer, getCorner(i), getCorner(i + 1), color);
}

}  // namespace

void BattleCollisionAreas::Draw(engine::Renderer& renderer) {
  if (!CommonVars::GetBool(CommonVars::kShowCollisionAreas)) return;
  const auto draw = [&](const BattleEntity* entity, const BattleCollisionComp* area, engine::Color color) {
    if (area && area->CanCollide()) {
      DrawOutline(renderer, *area->GetCollisionShape(), entity->GetRotation(), color);
    }
  };
  BattlePlayground::Get()->InquireEntity([&](const BattleEntity* entity) {
    draw(entity, entity->GetCollideeComp(), kIsHit);
    draw(entity, entity->GetColliderComp(),
         entity->GetComponent(BattleComponent::kLooter) ? kCollects : kHits);
    return true;
  });
}
