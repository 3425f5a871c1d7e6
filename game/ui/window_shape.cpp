/*
 * Subtracts 1.5 times the width from the height, so a 600 x 950 window gives 50.
 */
#include "game/ui/window_shape.h"

#include "engine/base/window_size.h"

float GetExtraWindowHeight() {
  const engine::Size window = engine::GetWindowSize();
  const float ratio = window.width / window.height;
  if (!(ratio > 0.61f && ratio < 0.6666667f)) return 0;
  return static_cast<float>(window.height - 1.5 * window.width);
}
