#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/geometry.h"

namespace engine {

// A decoded picture: premultiplied RGBA, the top row first.
struct Image {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;
  Size points;  // how large it is shown; nothing: a point for each pixel

  Size GetSize() const {
    return points == Size{} ? Size{static_cast<float>(width), static_cast<float>(height)} : points;
  }
};

// Packed pixels, PNG or JPEG, told by the bytes. None when they do not decode or either side is longer than
// `maximumSide`.
std::optional<Image> DecodeImage(const void* data, size_t size, int maximumSide);

// How large packed pixels are shown, without unpacking them. None for everything else.
std::optional<Size> ReadPackedSize(const void* data, size_t size, int maximumSide);

// The app's own pictures: many times quicker to read than PNG.
std::string PackPixels(const Image& image);

std::string EncodePng(const Image& opaqueImage);

}  // namespace engine
