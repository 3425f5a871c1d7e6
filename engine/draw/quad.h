#pragma once

#include <cstdint>

#include "engine/base/geometry.h"

namespace engine {

// A corner of a quad. Each quad has four: bottom left, bottom right, top left, top right.
struct Vertex {
  Vec2 position;                       // in the node's own coordinates
  uint8_t r = 0, g = 0, b = 0, a = 0;  // premultiplied
  float u = 0, v = 0;                  // 0 to 1, from the texture's top left corner
};

// The quad that shows `rect` (points of the texture, from its top left corner) in `place`. A rotated picture
// lies on its side in the texture, a quarter turn clockwise; `rect` then has its upright size.
void SetQuad(Vertex quad[4], const Rect& place, const Rect& rect, bool rotated, Size textureSize);
void SetQuadColor(Vertex quad[4], Color color, uint8_t opacity);

// Round all of them.
Rect GetBox(const Vertex* vertices, int quadCount, const Transform& transform = {});

}  // namespace engine
