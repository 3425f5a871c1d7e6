// Reading the pictures of the app, against the same as PNG.
#include <cmath>

#include "bench/bench.h"
#include "engine/draw/image.h"

namespace {

// Flat colours with soft edges, as the game's art has them.
engine::Image DrawRings(int side) {
  engine::Image image{side, side};
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      const double ring = std::hypot(x - side / 2, y - side / 2) / 20;
      const auto edge = static_cast<uint8_t>(255 * std::clamp((ring - std::floor(ring)) * 20, 0., 1.));
      image.pixels.insert(image.pixels.end(), {edge, static_cast<uint8_t>(int(ring) * 20), 90, 255});
    }
  }
  return image;
}

}  // namespace

int main() {
  const engine::Image image = DrawRings(512);
  const auto measure = [](const std::string& bytes) {
    return bench::Measure([&] { engine::DecodeImage(bytes.data(), bytes.size(), 512); });
  };
  bench::Check("a packed picture, against PNG", measure(PackPixels(image)) / measure(EncodePng(image)), 0.15);
  return bench::Finish();
}
