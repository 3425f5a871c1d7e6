/*
 * Tells whether a GL context is current and counts lost ones, which outdates earlier names.
 */
#include "engine/draw/gl_name.h"

#include <SDL.h>

namespace engine {
namespace {

int contextNumber = 0;

}  // namespace

bool HasGl() {
  return SDL_GL_GetCurrentContext() != nullptr;
}

int GetGlContextNumber() {
  return contextNumber;
}

void ForgetGlNames() {
  ++contextNumber;
}

}  // namespace engine
