/*
 * Draws a kept picture over the scene and fades it once there is a picture below. Begin sets full
 * opacity, Update lowers it, and End drops the texture, after which nothing is drawn.
 */
#include "engine/scene/scene_fade.h"

#include <algorithm>
#include <cmath>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/draw/renderer.h"

namespace engine {
namespace {

constexpr float kSeconds = 0.25f;
constexpr float kLongestStep = 1 / 30.f;  // a scene that still loads would swallow the fade

}  // namespace

void SceneFade::Begin(Ref<Texture> picture) {
  picture_ = std::move(picture);
  opacity_ = 1;
}

void SceneFade::Update(float dt, bool hasPictureBelow) {
  if (!picture_ || !hasPictureBelow) return;
  // Steps of 1/60 s take about 1/15 each. A hitch of a whole second counts as 1/30 s and takes
  // only 0.13.
  opacity_ -= std::min(dt, kLongestStep) / kSeconds;
  if (opacity_ <= 0) End();
}

void SceneFade::Draw(Renderer& renderer) const {
  if (!picture_) return;
  const Size window = GetWindowSize(), frame = Director::Get().GetFrameSize();
  const float width = frame.width / renderer.GetPixelsPerPoint(),
              height = frame.height / renderer.GetPixelsPerPoint();
  const Rect place{(window.width - width) / 2, (window.height - height) / 2, width, height};
  Vertex quad[4];
  SetQuad(quad, place, {0, 0, 1, 1}, false, {1, 1});
  SetQuadColor(quad, {255, 255, 255}, static_cast<uint8_t>(std::lround(opacity_ * 255)));
  // Turns the upside-down copy upright.
  for (Vertex& vertex : quad) vertex.v = 1 - vertex.v;
  renderer.DrawQuads(quad, 1, picture_.get());
}

}  // namespace engine
