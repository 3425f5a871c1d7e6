#pragma once

#include <box2d/b2_circle_shape.h>
#include <box2d/b2_polygon_shape.h>

#include <memory>

#include "engine/base/geometry.h"
#include "game/battle/entity/battle_component.h"

// A circle or a box that follows an entity: with it the entity hits, is hit, collects or is collected.
class BaseCollisionShape {
 public:
  enum Type : int { kBox = 0, kCircle = 1 };

  // What a "collider" or "collidee" element describes; none for an unknown "collision_type".
  static std::unique_ptr<BaseCollisionShape> Create(const TemplateReader& element);

  virtual ~BaseCollisionShape() = default;
  virtual Type GetType() const = 0;
  virtual void SetScale(float x, float y) = 0;
  virtual void RefreshShape() = 0;           // after a change of size, offset or scale
  virtual engine::Size GetSize() const = 0;  // before it scales
  virtual engine::Vec2 GetScale() const = 0;

  void Place(engine::Vec2 position, float rotation);
  engine::Vec2 GetCenter() const { return center_; }
  float GetReach() const { return reach_; }  // how far from the centre anything can touch it
  bool Collide(const BaseCollisionShape* other) const;

  engine::Vec2 offset;  // from the entity, before it turns and scales

 protected:
  // The shape's centre relative to the entity, and how far it reaches from there.
  void SetReach(engine::Vec2 scaledOffset, float reach);

 private:
  void RefreshCenter();

  b2Transform transform_{b2Vec2(0, 0), b2Rot(0)};
  float rotation_ = 0;
  engine::Vec2 scaledOffset_, center_;
  float reach_ = 0;
};

class CircleCollisionShape : public BaseCollisionShape {
 public:
  explicit CircleCollisionShape(float radius, engine::Vec2 offset = {});
  Type GetType() const override { return kCircle; }
  void SetScale(float x, float y) override;  // x counts for both
  void RefreshShape() override;
  engine::Size GetSize() const override { return {2 * radius, 2 * radius}; }
  engine::Vec2 GetScale() const override { return {scale_, scale_}; }

  float radius;

 private:
  friend class BaseCollisionShape;
  float scale_ = 1;
  b2CircleShape shape_;
};

class BoxCollisionShape : public BaseCollisionShape {
 public:
  explicit BoxCollisionShape(engine::Size size, engine::Vec2 offset = {});
  Type GetType() const override { return kBox; }
  void SetScale(float x, float y) override;
  void RefreshShape() override;
  engine::Size GetSize() const override { return size; }
  engine::Vec2 GetScale() const override { return {scaleX_, scaleY_}; }

  engine::Size size;

 private:
  friend class BaseCollisionShape;
  float scaleX_ = 1, scaleY_ = 1;
  b2PolygonShape shape_;
};

// The shape of an entity, as collider (what it hits or collects with) or as collidee (where it is hit or
// collected).
class BattleCollisionComp : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;  // the shape follows while the entity is in battle

  bool CanCollide() const;
  BaseCollisionShape* GetCollisionShape() const { return shape_.get(); }  // none without a known type

 private:
  std::unique_ptr<BaseCollisionShape> shape_;
};
