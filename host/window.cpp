/*
 * Opens an SDL window with an OpenGL ES 2 context and reports its size in pixels. Open settles the
 * driver and the context attributes before it creates the window; the destructor takes things down
 * in the opposite order. RecreateContext replaces only the context and keeps the window.
 */
#include "host/window.h"

#include <cstdlib>

#include "engine/base/log.h"

namespace host {

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height, bool headless) {
  if (headless) {
    // SDL chooses its video driver during initialisation, so the hint must come first.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    setenv("LIBGL_ALWAYS_SOFTWARE", "1", 0);
  }
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    engine::Log("No window: %s", SDL_GetError());
    return nullptr;
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);

  std::unique_ptr<Window> window(new Window);
  window->window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                     height, SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window->window_ || !window->CreateContext()) {
    engine::Log("No window with OpenGL ES 2: %s", SDL_GetError());
    return nullptr;
  }
  return window;
}

Window::~Window() {
  if (context_) SDL_GL_DeleteContext(context_);
  if (window_) SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::CreateContext() {
  context_ = SDL_GL_CreateContext(window_);
  // The director keeps the frame interval itself.
  if (context_) SDL_GL_SetSwapInterval(0);
  return context_ != nullptr;
}

// On a high-density display this differs from the window's own units: a width of 540 at a scale of
// 2 gives 1080 pixels.
int Window::GetPixelWidth() const {
  int width = 0;
  SDL_GL_GetDrawableSize(window_, &width, nullptr);
  return width;
}

int Window::GetPixelHeight() const {
  int height = 0;
  SDL_GL_GetDrawableSize(window_, nullptr, &height);
  return height;
}

bool Window::RecreateContext() {
  SDL_GL_DeleteContext(context_);
  // If this fails context_ is null, so the destructor does not delete the old one again.
  return CreateContext();
}

}  // namespace host
