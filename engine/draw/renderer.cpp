#include "engine/draw/renderer.h"

namespace engine {

void SetQuad(Vertex quad[4], const Rect& place, const Rect& rect, bool rotated, Size textureSize) {
  quad[0].position = {place.x, place.y};
  quad[1].position = {place.MaxX(), place.y};
  quad[2].position = {place.x, place.MaxY()};
  quad[3].position = {place.MaxX(), place.MaxY()};
  if (textureSize.width <= 0 || textureSize.height <= 0) return;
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
  const auto fade = [opacity](uint8_t part) { return static_cast<uint8_t>((part * opacity + 127) / 255); };
  const uint8_t r = fade(color.r), g = fade(color.g), b = fade(color.b);
  for (int i = 0; i < 4; ++i) {
    quad[i].r = r;
    quad[i].g = g;
    quad[i].b = b;
    quad[i].a = opacity;
  }
}

struct Renderer::State {
  Transform transform;
};

Renderer::Renderer() : state_(std::make_unique<State>()) {}
Renderer::~Renderer() = default;
void Renderer::SetTransform(const Transform& transform) {
  state_->transform = transform;
}
const Transform& Renderer::GetTransform() const {
  return state_->transform;
}
void Renderer::DrawQuads(const Vertex*, int, Texture*, BlendFunction, ShaderProgram*) {}
void Renderer::DrawWindowQuads(const Vertex*, int, Texture*, BlendFunction, ShaderProgram*) {}
void Renderer::FillRect(const Rect&, Color, uint8_t) {}
void Renderer::PushClip(const Rect&) {}
void Renderer::PopClip() {}
void Renderer::BeginFrame() {}
void Renderer::EndFrame() {}
int Renderer::GetDrawCallCount() const {
  return 0;
}
bool Renderer::SavePicture(const std::string&) {
  return false;
}
void Renderer::ForgetGlNames() {}
void Renderer::InvalidateGlState() {}

}  // namespace engine
