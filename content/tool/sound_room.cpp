/*
 * Makes the echo of a stereo sound, without the sound itself. For each side, four delay lines of
 * different lengths hear the same value side by side, and their mean runs through two more, one
 * after the other, that blur it.
 */
#include "content/tool/sound_room.h"

#include <cstddef>

#include "content/tool/sound.h"

namespace content {
namespace {

// A wall that gives back what it hears after a while, ever duller.
class Wall {
 public:
  Wall(int length, float share) : line_(length), share_(share) {}
  float Hear(float value) {
    const float back = line_[at_];
    dull_ += (back - dull_) * 0.55f;
    // What comes back is stored again, duller and weaker; a share of 1 or more could keep it from
    // dying away.
    line_[at_] = value + dull_ * share_;
    at_ = (at_ + 1) % line_.size();
    return back;
  }

 private:
  std::vector<float> line_;
  size_t at_ = 0;
  float share_, dull_ = 0;
};

// Spreads each echo, so that it is no echo any more.
class Corner {
 public:
  explicit Corner(int length) : line_(length) {}
  float Hear(float value) {
    const float back = line_[at_];
    line_[at_] = value + back * 0.5f;
    at_ = (at_ + 1) % line_.size();
    // A single 1 comes out as -1 at once, then as 1, 0.5, 0.25 and so on, one length apart.
    return back - value;
  }

 private:
  std::vector<float> line_;
  size_t at_ = 0;
};

}  // namespace

std::vector<float> RingInRoom(const std::vector<float>& stereo) {
  // Room for 0.6 seconds of ringing after the end: 26460 moments, 52920 values.
  std::vector<float> result(stereo.size() + size_t{2} * kSampleRate * 6 / 10);
  for (int side = 0; side < 2; ++side) {
    // The right side's lines are 29 moments longer, so the two sides don't ring alike.
    const int more = side * 29;
    Wall walls[] = {{1123 + more, 0.74f}, {1301 + more, 0.72f}, {1447 + more, 0.71f}, {1567 + more, 0.7f}};
    Corner corners[] = {Corner(523 + more), Corner(211 + more)};
    for (size_t i = side; i < result.size(); i += 2) {
      const float value = i < stereo.size() ? stereo[i] : 0;
      float back = 0;
      for (Wall& wall : walls) back += wall.Hear(value) * 0.25f;
      for (Corner& corner : corners) back = corner.Hear(back);
      result[i] = back;
    }
  }
  return result;
}

}  // namespace content
