/*
 * Builds circles and boxes from template elements and tests pairs of them for contact.
 * BattleCollisionComp copies its entity's position, rotation and scale into the shape at each
 * update. Position and rotation go into the transform, while offset and scale are worked into the
 * Box2D shape itself. Each change also refreshes the centre and the reach, so that Collide can
 * drop distant pairs by one distance check before it asks Box2D.
 */
#include "game/battle/entity/collision_shape.h"

#include <box2d/b2_collision.h>

#include <cmath>

#include "game/battle/entity/battle_entity.h"

std::unique_ptr<BaseCollisionShape> BaseCollisionShape::Create(const TemplateReader& element) {
  const std::string type = element.Text("collision_type");
  if (type == "circle") {
    const TemplateReader data = element.Child("circle_collision_data");
    return std::make_unique<CircleCollisionShape>(
        data.Length("radius"), engine::Vec2{data.Length("offset_x"), data.Length("offset_y")});
  }
  if (type == "box") {
    const TemplateReader data = element.Child("box_collision_data");
    return std::make_unique<BoxCollisionShape>(
        engine::Size{data.Length("width"), data.Length("height")},
        engine::Vec2{data.Length("offset_x"), data.Length("offset_y")});
  }
  return nullptr;
}

void BaseCollisionShape::Place(engine::Vec2 position, float rotation) {
  // Sine and cosine are worked out only after a turn. Box2D takes radians that grow in the
  // opposite direction, hence the minus sign.
  if (rotation != rotation_) {
    rotation_ = rotation;
    transform_.q.Set(-ToRadians(rotation));
  }
  transform_.p.Set(position.x, position.y);
  RefreshCenter();
}

void BaseCollisionShape::SetReach(engine::Vec2 scaledOffset, float reach) {
  scaledOffset_ = scaledOffset;
  reach_ = reach;
  RefreshCenter();
}

void BaseCollisionShape::RefreshCenter() {
  // The offset is turned first and moved afterwards: (10, 0) at a rotation of 90 puts the centre
  // at the position plus (0, -10).
  const b2Vec2 center = b2Mul(transform_, b2Vec2(scaledOffset_.x, scaledOffset_.y));
  center_ = {center.x, center.y};
}

bool BaseCollisionShape::Collide(const BaseCollisionShape* other) const {
  // Most pairs are far apart. Two circles need no more than this.
  const float reach = reach_ + other->reach_;
  // Squares save the root, and bare contact counts as a hit. With this form of the test a distance
  // that is not a number counts as apart.
  if (!(SquaredDistance(center_, other->center_) <= reach * reach)) return false;
  if (GetType() == kCircle && other->GetType() == kCircle) return true;

  b2Manifold manifold;
  manifold.pointCount = 0;
  if (GetType() == kBox && other->GetType() == kBox) {
    b2CollidePolygons(&manifold, &static_cast<const BoxCollisionShape*>(this)->shape_, transform_,
                      &static_cast<const BoxCollisionShape*>(other)->shape_, other->transform_);
  } else {
    // Exactly one of the two is a box here. Box2D wants the polygon first, so the pair is sorted,
    // each with its own transform.
    const BaseCollisionShape* box = GetType() == kBox ? this : other;
    const BaseCollisionShape* circle = GetType() == kBox ? other : this;
    b2CollidePolygonAndCircle(&manifold, &static_cast<const BoxCollisionShape*>(box)->shape_, box->transform_,
                              &static_cast<const CircleCollisionShape*>(circle)->shape_, circle->transform_);
  }
  return manifold.pointCount > 0;
}

CircleCollisionShape::CircleCollisionShape(float radius, engine::Vec2 offset) : radius(radius) {
  this->offset = offset;
  CircleCollisionShape::RefreshShape();
}

void CircleCollisionShape::SetScale(float x, float) {
  // The same scale again does nothing, so whoever changes `radius` or `offset` directly has to
  // call RefreshShape.
  if (x == scale_) return;
  scale_ = x;
  RefreshShape();
}

void CircleCollisionShape::RefreshShape() {
  shape_.m_p.Set(offset.x * scale_, offset.y * scale_);
  shape_.m_radius = radius * scale_;
  SetReach(offset * scale_, shape_.m_radius);
}

BoxCollisionShape::BoxCollisionShape(engine::Size size, engine::Vec2 offset) : size(size) {
  this->offset = offset;
  BoxCollisionShape::RefreshShape();
}

void BoxCollisionShape::SetScale(float x, float y) {
  if (x == scaleX_ && y == scaleY_) return;
  scaleX_ = x;
  scaleY_ = y;
  RefreshShape();
}

void BoxCollisionShape::RefreshShape() {
  // Box2D takes half sizes. A box of 6 by 8 at scale 1 has the halves 3 and 4 and so reaches 5,
  // plus the skin.
  const float halfWidth = size.width * scaleX_ / 2, halfHeight = size.height * scaleY_ / 2;
  const engine::Vec2 center = {offset.x * scaleX_, offset.y * scaleY_};
  shape_.SetAsBox(halfWidth, halfHeight, b2Vec2(center.x, center.y), 0);
  // The skin counts on both sides.
  SetReach(center, std::hypot(halfWidth, halfHeight) + shape_.m_radius);
}

void BattleCollisionComp::Prepare(const TemplateReader& data) {
  shape_ = BaseCollisionShape::Create(data);
  // An entity that is already in battle gets its shape placed at once instead of at the next
  // update.
  Update(0);
}

void BattleCollisionComp::Update(float) {
  // Out of battle the shape keeps its last place; CanCollide refuses it meanwhile.
  if (!shape_ || !GetEntity()->IsInBattle()) return;
  shape_->Place(GetEntity()->GetPosition(), GetEntity()->GetRotation());
  shape_->SetScale(GetEntity()->GetCollisionScaleX(), GetEntity()->GetCollisionScaleY());
}

bool BattleCollisionComp::CanCollide() const {
  return shape_ && GetEntity()->IsInBattle();
}
