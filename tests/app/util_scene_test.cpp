/*
 * Checks helpers for the scene tree, for turning directions into angles and for building Box2D
 * shapes from XML. The nodes are held by Ref while the searches return plain pointers into the
 * tree.
 */
#include "game/app/util_scene.h"

#include <gtest/gtest.h>

#include "engine/scene/node.h"
#include "game/app/util_shape.h"

namespace {

using engine::Node;

TEST(UtilScene, WalksTheTreeInDrawingOrder) {
  Ref<Node> root = Node::create(), first = Node::create(), second = Node::create(), deep = Node::create();
  root->AppendChild(first.get());
  root->AppendChild(second.get(), 0, 7);
  // Two nodes bear the tag 7. The search goes down into first before it comes to second, so it
  // finds deep.
  first->AppendChild(deep.get(), 0, 7);
  EXPECT_EQ(Util::FindObjFromNode(root.get(), 7), deep.get());
  EXPECT_EQ(Util::FindObjFromNode(second.get(), 7), second.get());
  EXPECT_EQ(Util::FindObjFromNode(root.get(), 8), nullptr);
  EXPECT_EQ(Util::FindObjFromNode(nullptr, 8), nullptr);

  Util::SetVisibleNodeCascade(root.get(), false);
  root->SetVisible(true);
  // The children stay hidden though the root is shown again: each node's own flag was changed.
  EXPECT_FALSE(first->IsVisible() || deep->IsVisible());
}

TEST(UtilScene, DirectionsBecomeRotations) {
  // Angles run clockwise from straight up, and left is -90, not 270.
  const std::pair<engine::Vec2, float> cases[] = {
      {{0, 1}, 0}, {{1, 0}, 90}, {{0, -1}, 180}, {{-1, 0}, -90}, {{1, 1}, 45}};
  for (const auto& [direction, angle] : cases) EXPECT_NEAR(Util::Dir2Angle(direction), angle, 1e-4);
}

TEST(UtilScene, ReadsCollisionShapes) {
  pugi::xml_document document;
  document.load_string(
      "<root><a collision_type='circle'><circle_collision_data radius='5'/></a>"
      "<b collision_type='box'><box_collision_data width='2' height='3'/></b><c collision_type='polygon'/>"
      "</root>");
  const pugi::xml_node root = document.child("root");
  EXPECT_EQ(Util::CreateShape(root.child("a"))->m_radius, 5);
  b2AABB box;
  Util::CreateShape(root.child("b"))->ComputeAABB(&box, b2Transform(b2Vec2(0, 0), b2Rot(0)), 0);
  // Box2D adds a thin skin of about 0.01 around polygons, hence the tolerance.
  EXPECT_NEAR(box.GetExtents().x, 2, 0.02);  // half the width
  EXPECT_NEAR(box.GetExtents().y, 3, 0.02);
  EXPECT_EQ(Util::CreateShape(root.child("c")), nullptr);
}

}  // namespace
