/*
 * Fills and measures the four-vertex quads that the drawing code shares. Corners go bottom left,
 * bottom right, top left, top right, and callers rely on that order.
 */
#include "engine/draw/quad.h"

#include <algorithm>

namespace engine {

void SetQuad(Vertex quad[4], const Rect& place, const Rect& rect, bool rotated, Size textureSize) {
  quad[0].position = {place.x, place.y};
  quad[1].position = {place.MaxX(), place.y};
  quad[2].position = {place.x, place.MaxY()};
  quad[3].position = {place.MaxX(), place.MaxY()};
  // Without a texture size the positions are set but u and v stay as they were.
  if (textureSize.width <= 0 || textureSize.height <= 0) return;
  // The rect holds the upright size: a rotated 40 by 20 picture covers 20 by 40 in the atlas.
  const float width = rotated ? rect.height : rect.width, height = rotated ? rect.width : rect.height;
  const float left = rect.x / textureSize.width, right = (rect.x + width) / textureSize.width;
  const float top = rect.y / textureSize.height, bottom = (rect.y + height) / textureSize.height;
  const auto set = [](Vertex& vertex, float u, float v) {
    vertex.u = u;
    vertex.v = v;
  };
  if (rotated) {
    set(quad[0], left, top);
    set(quad[1], left, bottom);
    set(quad[2], right, top);
    set(quad[3], right, bottom);
  } else {
    set(quad[0], left, bottom);
    set(quad[1], right, bottom);
    set(quad[2], left, top);
    set(quad[3], right, top);
  }
}

void SetQuadColor(Vertex quad[4], Color color, uint8_t opacity) {
  // Adding 127 rounds to the nearest: 200 at opacity 130 gives 102, not 101. The colour comes out
  // multiplied by alpha, so blending must expect that.
  const auto fade = [opacity](uint8_t part) { return static_cast<uint8_t>((part * opacity + 127) / 255); };
  const uint8_t r = fade(color.r), g = fade(color.g), b = fade(color.b);
  for (int i = 0; i < 4; ++i) {
    quad[i].r = r;
    quad[i].g = g;
    quad[i].b = b;
    quad[i].a = opacity;
  }
}

// Needs at least one quad, as the first vertex is read before the loop. Corners are transformed
// first, so the upright box also encloses turned quads.
Rect GetBox(const Vertex* vertices, int quadCount, const Transform& transform) {
  Vec2 low = transform.Apply(vertices->position), high = low;
  for (int i = 1; i < 4 * quadCount; ++i) {
    const Vec2 place = transform.Apply(vertices[i].position);
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
