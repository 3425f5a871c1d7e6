/*
 * Marks tiles of the window as bits, one word for each row, so that Meets can compare two areas
 * cheaply. Boxes sharing a tile meet even if they do not touch.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

#include "engine/base/geometry.h"

namespace engine {

// Which part of the window something covers, in tiles.
class WindowArea {
 public:
  void Add(const Rect& box, Size window) {
    const auto toTile = [](float place, float length, int count) {
      // -1 and count mean beyond the window; a box wholly outside leaves an empty range.
      return std::clamp(static_cast<int>(std::floor(place / length * count)), -1, count);
    };
    const int left = std::max(0, toTile(box.x, window.width, kColumns));
    const int right = std::min(kColumns - 1, toTile(box.MaxX(), window.width, kColumns));
    const int bottom = std::max(0, toTile(box.y, window.height, kRows));
    const int top = std::min(kRows - 1, toTile(box.MaxY(), window.height, kRows));
    if (left > right) return;
    // Columns 2 to 4 give 32 - 4 = 28, bits 2 to 4. Column 31 needs 64 bits for 2 << 31.
    const auto row = static_cast<uint32_t>((uint64_t{2} << right) - (uint64_t{1} << left));
    for (int i = bottom; i <= top; ++i) rows_[i] |= row;
  }
  void Add(const WindowArea& other) {
    for (int i = 0; i < kRows; ++i) rows_[i] |= other.rows_[i];
  }
  bool Meets(const WindowArea& other) const {
    unsigned common = 0;
    for (int i = 0; i < kRows; ++i) common |= rows_[i] & other.rows_[i];
    return common != 0;
  }

 private:
  static constexpr int kColumns = 32, kRows = 64;
  std::array<uint32_t, kRows> rows_{};
};

}  // namespace engine
