#pragma once

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/input/window_input.h"
#include "engine/layout/layout_reader.h"
#include "engine/scene/scene.h"
#include "engine/storage/file_cache.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_folder.h"

// A running scene in a window of 720 x 1280 points, layouts of its own, and fingers.
class LayoutStage : public testing::Test {
 protected:
  LayoutStage() {
    engine::SetWallClock(1'750'000'000);
    director_.SetFrameSize(720, 1280);
    director_.SetDesignSize(720, 1280);
    engine::SetResourceFolder(folder_.GetPath());
    engine::FileCache::Get().Purge();
    engine::SetProblemListener([this](const std::string& line) { problems_.push_back(line); });
    scene_ = engine::Scene::create();
    director_.RunScene(scene_.get());
    Step();
  }
  ~LayoutStage() override {
    // What a test leaves behind would reach into the next one.
    director_.ReplaceScene(engine::Scene::create().get());
    scene_ = nullptr;
    Step();
    engine::SetProblemListener(nullptr);
    engine::UseRealWallClock();
  }

  void Step(int frames = 1, float dt = 1 / 60.f) {
    while (frames-- > 0) director_.Frame(dt);
  }

  void WriteLayout(const std::string& name, const std::string& text) {
    folder_.Write(name, text);
    engine::FileCache::Get().Purge();
  }
  // Reads a layout from its text and puts it on the stage.
  template <class T = engine::Node>
  Ref<T> Show(const std::string& text, engine::LayoutOptions options = {}) {
    Ref<engine::Node> node = engine::ReadLayoutFromBytes(text, options);
    if (node) scene_->AppendChild(node.get());
    return dynamic_cast<T*>(node.get());
  }

  // Fingers, in points of the window; y counts up. Each comes when one has seen what the last one did.
  void Press(float x, float y, int finger = 0) {
    engine::AdvanceWallClock(1);
    input_.TouchBegan(finger, {x, 1280 - y});
  }
  void Move(float x, float y, int finger = 0) { input_.TouchMoved(finger, {x, 1280 - y}); }
  void Release(float x, float y, int finger = 0) { input_.TouchEnded(finger, {x, 1280 - y}); }
  void Tap(float x, float y) {
    Press(x, y);
    Release(x, y);
  }

  engine::Director& director_ = engine::Director::Get();
  engine::WindowInput& input_ = engine::WindowInput::Get();
  Ref<engine::Scene> scene_;
  std::vector<std::string> problems_;
  const TemporaryFolder folder_;
};
