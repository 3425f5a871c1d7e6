#pragma once

namespace Util {

// From the game's one random stream (lrand48), so that the same seed gives the same battle.
float GetRandom(float low, float high);
int GetRandom(int low, int high);  // low to high - 1; high itself only once in a blue moon

}  // namespace Util
