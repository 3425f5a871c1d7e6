/*
 * Checks the collision shapes by worked examples for place, turn, scale and edges, and then
 * against Box2D on many random boxes. The game's own test looks at distances before it compares
 * the outlines, and Box2D alone serves as the measure that this shortcut never changes an answer.
 */
#include <box2d/b2_collision.h>

#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/collision_shape.h"
#include "tests/battle/battle_stage.h"

namespace {

void ExpectNear(engine::Vec2 actual, engine::Vec2 expected) {
  EXPECT_NEAR(actual.x, expected.x, 0.01f);
  EXPECT_NEAR(actual.y, expected.y, 0.01f);
}

TEST(CollisionShape, FollowsPlaceTurnAndScale) {
  BoxCollisionShape box({40, 10}, {0, 20});
  CircleCollisionShape probe(1);
  box.Place({100, 100}, 90);
  // Turns are clockwise: the offset of 20 upwards points to the right after 90 degrees.
  ExpectNear(box.GetCenter(), {120, 100});
  const auto touches = [&](float x, float y) {
    probe.Place({x, y}, 0);
    // The answer must not depend on which shape is asked.
    EXPECT_EQ(probe.Collide(&box), box.Collide(&probe));
    return probe.Collide(&box);
  };
  // Turned, the box spans y from 80 to 120 and x from 115 to 125. The probe's radius adds 1, so
  // contact ends at 121 and 126.
  EXPECT_TRUE(touches(120, 119));  // it stands upright now
  EXPECT_FALSE(touches(120, 122));
  EXPECT_FALSE(touches(127, 100));
  // Scaling applies at once, without another Place. It works along the box's own axes, so the
  // offset grows to 40 and the box now spans x from 130 to 150.
  box.SetScale(1, 2);
  ExpectNear(box.GetCenter(), {140, 100});
  EXPECT_TRUE(touches(150, 100));

  CircleCollisionShape circle(10, {5, 0});
  circle.SetScale(2, 0.5f);
  circle.Place({0, 0}, 0);
  ExpectNear(circle.GetCenter(), {10, 0});
  // The size stays unscaled: 20 wide times 2.
  EXPECT_EQ(circle.GetSize().width * circle.GetScale().x, 40);
}

TEST(CollisionShape, TouchesAtItsEdge) {
  CircleCollisionShape a(3), b(4);
  b.Place({7, 0}, 0);
  EXPECT_TRUE(a.Collide(&b));
  b.Place({7.001f, 0}, 0);
  EXPECT_FALSE(a.Collide(&b));
  BoxCollisionShape c({10, 10}), d({10, 10});  // with a skin of 0.01 each
  // A gap of 0.015 lies within the two skins of together 0.02, and 0.03 does not.
  d.Place({10.015f, 0}, 0);
  EXPECT_TRUE(c.Collide(&d));
  d.Place({10.03f, 0}, 0);
  EXPECT_FALSE(c.Collide(&d));
}

// A box with its random place, once as the game has it and once as Box2D alone.
struct RandomBox {
  RandomBox() {
    const engine::Vec2 scale = {0.5f + Uniform(), 0.5f + Uniform()};
    const engine::Vec2 place = {100 * Uniform(), 100 * Uniform()};
    const float rotation = 720 * Uniform() - 360;
    shape.SetScale(scale.x, scale.y);
    shape.Place(place, rotation);
    // Box2D takes half extents. The body runs after the members are initialized, so the shape
    // already has its random size and offset.
    polygon.SetAsBox(shape.size.width * scale.x / 2, shape.size.height * scale.y / 2,
                     {shape.offset.x * scale.x, shape.offset.y * scale.y}, 0);
    // Box2D counts angles in radians and counterclockwise, hence the conversion and the sign.
    transform.Set({place.x, place.y}, -ToRadians(rotation));
  }
  BoxCollisionShape shape{{60 * Uniform(), 60 * Uniform()}, {20 * Uniform(), 20 * Uniform()}};
  b2PolygonShape polygon;
  b2Transform transform;
};

TEST(CollisionShape, ComparingDistancesFirstChangesNothing) {
  // The fixed seed repeats the same pairs, so a reported index can be looked at again.
  srand48(5);
  int contacts = 0;
  for (int i = 0; i < 20000; ++i) {
    const RandomBox a, b;
    b2Manifold manifold;
    b2CollidePolygons(&manifold, &a.polygon, a.transform, &b.polygon, b.transform);
    ASSERT_EQ(a.shape.Collide(&b.shape), manifold.pointCount > 0) << i;
    contacts += manifold.pointCount > 0;
  }
  // Both answers have to be frequent, or the agreement above would prove little.
  EXPECT_GT(contacts, 2000);
  EXPECT_LT(contacts, 18000);
}

}  // namespace
