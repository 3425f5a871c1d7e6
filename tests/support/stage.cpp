/*
 * Keeps one engine window for the whole test program and lets tests swap scenes, advance frames,
 * read back pixels and recreate the graphics context. Everything goes through the one Director, so
 * sizes set by Clear last until the next Clear.
 */
#include "tests/support/stage.h"

#include <cstdlib>

#include "engine/base/clock.h"
#include "engine/draw/texture.h"
#include "host/window.h"

namespace tests {

using engine::Director;

namespace {

constexpr int kWidth = 1280, kHeight = 1280;  // no test needs a larger frame

}  // namespace

struct Stage::State {
  std::unique_ptr<host::Window> window = host::Window::Open("tests", kWidth, kHeight, true);
};

Stage& Stage::Get() {
  // Never deleted, so the window isn't torn down among other statics at exit.
  static auto* stage = new Stage;
  return *stage;
}

Stage::Stage() : state_(new State) {
  if (!state_->window) std::abort();
  engine::SetWallClock(1'750'000'000);
}

engine::Scene* Stage::Clear(engine::Size design, engine::Size frame) {
  if (frame.width <= 0) frame = design;
  Director& director = Director::Get();
  director.SetFrameSize(frame.width, frame.height);
  director.SetDesignSize(design.width, design.height);
  Ref<engine::Scene> scene = engine::Scene::create();
  director.RunScene(scene.get());
  // If the switch is only queued, one frame carries it out, so callers get a scene that already
  // runs.
  if (director.IsSwitchPending()) Step();
  return scene.get();
}

void Stage::Step(int frames, float dt) {
  for (int i = 0; i < frames; ++i) Director::Get().Frame(dt);
}

engine::Color Stage::GetColor(engine::Vec2 windowPoint) {
  std::optional<engine::Image> image = Director::Get().ReadPicture();
  const engine::Vec2 pixel = Director::Get().ToFramePixel(windowPoint);
  const int x = static_cast<int>(pixel.x), y = static_cast<int>(pixel.y);
  if (!image || x < 0 || y < 0 || x >= image->width || y >= image->height) return {};
  // Four bytes a pixel, row by row: x 3, y 2 in a picture 640 wide starts at byte 4 * (2 * 640 +
  // 3) = 5132.
  const uint8_t* part = &image->pixels[size_t{4} * (y * image->width + x)];
  return {part[0], part[1], part[2]};
}

void Stage::LoseContext() {
  state_->window->RecreateContext();
  Director::Get().RebuildAfterLostContext();
}

}  // namespace tests
