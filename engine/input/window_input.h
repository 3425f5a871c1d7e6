#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/touch.h"

namespace engine {

// What the window tells the game: fingers, keys and text. They come in through the director's frames; tests
// call these themselves.
class WindowInput {
 public:
  static WindowInput& Get();
  void ReadEvents();

  // -- Fingers, in pixels of the frame, y counts down
  void TouchBegan(int id, Vec2 framePixel);
  void TouchMoved(int id, Vec2 framePixel);
  void TouchEnded(int id, Vec2 framePixel);
  void TouchCancelled(int id, Vec2 framePixel);
  void CancelTouches();

  // -- Keys; text goes into the edit box that is being edited
  void PressBackKey();
  void InsertText(const std::string& utf8);
  void ComposeText(const std::string& utf8);
  void PressReturn();
  void PressBackspace();

 private:
  WindowInput() = default;
  Touch* MoveFinger(int id, Vec2 framePixel);  // none when it is not on the glass
  std::optional<Touch> LiftFinger(int id, Vec2 framePixel);
  int NumberFinger(int64_t finger);

  std::vector<Touch> fingers_;
  std::vector<int64_t> sdlFingers_;  // the place gives the finger's id
};

}  // namespace engine
