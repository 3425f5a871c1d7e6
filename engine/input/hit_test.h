#pragma once

#include "engine/scene/node.h"

namespace engine {

// The node and all above it are visible.
bool IsShown(const Node& node);
// Neither the node nor one above it lets fingers pass through.
bool IsTouchable(const Node& node);
// The point of the window lies in the node's content box. A node of scale 0 has none.
bool IsPointInside(const Node& node, Vec2 windowPoint);

}  // namespace engine
