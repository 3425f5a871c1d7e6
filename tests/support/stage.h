#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/base/director.h"
#include "engine/draw/image.h"
#include "engine/scene/scene.h"

namespace tests {

// The engine with a window that nobody sees, for a whole test program.
class Stage {
 public:
  static Stage& Get();

  // An empty running scene; nothing of the one before is left. Pixels of the frame are points unless a frame
  // size is given.
  engine::Scene* Clear(engine::Size design = {640, 960}, engine::Size frame = {});

  void Step(int frames = 1, float dt = 1 / 60.f);

  // The colour at a point of the window in the last frame.
  engine::Color GetColor(engine::Vec2 windowPoint);

  // As when a phone took the surface away: the context and all it held are gone, then the game's own steps.
  void LoseContext();

 private:
  Stage();
  struct State;
  State* state_;
};

// A test that begins with an empty running scene.
class StageTest : public testing::Test {
 protected:
  StageTest() : scene(Stage::Get().Clear()) {}
  static void Step(int frames = 1, float dt = 1 / 60.f) { Stage::Get().Step(frames, dt); }

  engine::Director& director = engine::Director::Get();
  engine::Scene* scene;
};

}  // namespace tests
