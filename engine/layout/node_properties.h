#pragma once

#include "engine/draw/atlas.h"
#include "engine/layout/layout_file.h"
#include "engine/scene/node.h"

namespace engine {

// Sets what the element says, except its custom properties. Relative values count from the parent's size.
void SetNodeProperties(Node& node, const LayoutElement& element, Size parentSize);

Vec2 ResolvePosition(const Measure* xy, LayoutCorner corner, Size parentSize);
// False when the picture can't be read.
bool LoadLayoutPicture(const LayoutValue& picture, AtlasFrame& frame);
// Of a sprite, a nine-slice or a button.
void ShowPicture(Node& node, const AtlasFrame& frame);

}  // namespace engine
