/*
 * Answers whether a node is shown, whether it is touchable and whether a point lies in its box,
 * the first two by walking up the parents until one says no.
 */
#include "engine/input/hit_test.h"

namespace engine {

bool IsShown(const Node& node) {
  for (const Node* each = &node; each; each = each->GetParent()) {
    if (!each->IsVisible()) return false;
  }
  return true;
}

bool IsTouchable(const Node& node) {
  for (const Node* each = &node; each; each = each->GetParent()) {
    if (each->IsUntouchable()) return false;
  }
  return true;
}

bool IsPointInside(const Node& node, Vec2 windowPoint) {
  Transform toWindow = node.GetTransformToWindow();
  // A transform with determinant zero has no inverse, so this return must precede Inverted().
  if (toWindow.a * toWindow.d - toWindow.b * toWindow.c == 0) return false;
  Size size = node.GetContentSize();
  return Rect{0, 0, size.width, size.height}.Contains(toWindow.Inverted().Apply(windowPoint));
}

}  // namespace engine
