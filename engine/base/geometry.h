#pragma once

#include <algorithm>
#include <cstdint>

namespace engine {

// A point or a direction, in points; y counts up.
struct Vec2 {
  float x = 0, y = 0;
  friend bool operator==(const Vec2&, const Vec2&) = default;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
};

struct Size {
  float width = 0, height = 0;
  friend bool operator==(const Size&, const Size&) = default;
  friend Size operator*(Size a, float k) { return {a.width * k, a.height * k}; }
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Rect&, const Rect&) = default;
  float MaxX() const { return x + width; }
  float MaxY() const { return y + height; }
  bool Contains(Vec2 p) const { return p.x >= x && p.x <= MaxX() && p.y >= y && p.y <= MaxY(); }
  bool Intersects(const Rect& o) const {
    return x <= o.MaxX() && o.x <= MaxX() && y <= o.MaxY() && o.y <= MaxY();
  }
};

// What both have; empty where they don't meet.
inline Rect Intersect(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.f, std::min(a.MaxX(), b.MaxX()) - x),
          std::max(0.f, std::min(a.MaxY(), b.MaxY()) - y)};
}

struct Color {
  uint8_t r = 255, g = 255, b = 255;
  friend bool operator==(const Color&, const Color&) = default;
};

// A colour with alpha; parts from 0 to 1, not premultiplied.
struct ColorF {
  float r = 1, g = 1, b = 1, a = 1;
  friend bool operator==(const ColorF&, const ColorF&) = default;
};

// x' = a x + c y + tx, y' = b x + d y + ty
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  // Round what it makes of a box at (0, 0).
  Rect GetBox(Size size) const {
    const float left = std::min(a * size.width, 0.f) + std::min(c * size.height, 0.f);
    const float right = std::max(a * size.width, 0.f) + std::max(c * size.height, 0.f);
    const float bottom = std::min(b * size.width, 0.f) + std::min(d * size.height, 0.f);
    const float top = std::max(b * size.width, 0.f) + std::max(d * size.height, 0.f);
    return {tx + left, ty + bottom, right - left, top - bottom};
  }
  // First this one, then `outer`.
  Transform Then(const Transform& outer) const {
    return {outer.a * a + outer.c * b,
            outer.b * a + outer.d * b,
            outer.a * c + outer.c * d,
            outer.b * c + outer.d * d,
            outer.a * tx + outer.c * ty + outer.tx,
            outer.b * tx + outer.d * ty + outer.ty};
  }
  // The way back; of a transform that flattens everything, the identity at its place.
  Transform Inverted() const {
    float determinant = a * d - b * c;
    if (!(determinant > 1e-30f || determinant < -1e-30f)) return {1, 0, 0, 1, -tx, -ty};
    float k = 1 / determinant;
    return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
  }
};

}  // namespace engine
