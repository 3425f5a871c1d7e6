#pragma once

namespace engine {

// False when nothing can be drawn: tests of mere logic run without a window.
bool HasGl();

// Counts the contexts that were lost.
int GetGlContextNumber();
void ForgetGlNames();

// A name that GL gave out. Those of a lost context are forgotten, never deleted: they may name new things.
struct GlName {
  unsigned name = 0;
  int context = 0;

  bool IsAlive() const { return name != 0 && context == GetGlContextNumber(); }
  static GlName Of(unsigned name) { return {name, GetGlContextNumber()}; }
};

}  // namespace engine
