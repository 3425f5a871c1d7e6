#pragma once

#include <vector>

namespace content {

// What a small room with soft walls gives back of a sound, left and right in turn. It rings for half a
// second.
std::vector<float> RingInRoom(const std::vector<float>& stereo);

}  // namespace content
