/*
 * Scales one draw of lrand48 to the wanted range.
 */
#include "game/app/util_random.h"

#include <algorithm>
#include <cstdlib>

namespace Util {
namespace {

float DrawUnit() {
  // The cast rounds the topmost draws up to 2^31, so the result can be exactly 1.
  return static_cast<float>(lrand48()) * 0x1p-31f;
}

}  // namespace

float GetRandom(float low, float high) {
  return low + (high - low) * DrawUnit();
}

int GetRandom(int low, int high) {
  return std::min(low + static_cast<int>(DrawUnit() * static_cast<float>(high - low)), high);
}

}  // namespace Util
