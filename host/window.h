#pragma once

#include <SDL.h>

#include <memory>
#include <string>

namespace host {

// The one window with its OpenGL ES 2 context, or a picture in memory when there is no display.
class Window {
 public:
  // Opened before the game starts. None when SDL or the driver refuses; the reason is logged.
  static std::unique_ptr<Window> Open(const std::string& title, int width, int height, bool headless);
  ~Window();

  // Of the frame, in pixels: what the game is told.
  int GetPixelWidth() const;
  int GetPixelHeight() const;

  // What a phone does when it takes the surface away: the old context and everything in it is gone. The game
  // must then hear "surface created" again.
  bool RecreateContext();

 private:
  Window() = default;
  bool CreateContext();

  SDL_Window* window_ = nullptr;
  SDL_GLContext context_ = nullptr;
};

}  // namespace host
