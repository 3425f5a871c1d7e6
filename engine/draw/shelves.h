#pragma once

#include <optional>
#include <vector>

namespace engine {

// Finds room for many small boxes in a large one: rows of boxes of about the same height.
class Shelves {
 public:
  struct Place {
    int x, y;
  };

  Shelves(int width, int height) : width_(width), height_(height) {}
  std::optional<Place> Take(int width, int height);
  void GiveBack(Place place, int width);

 private:
  struct Gap {
    int x, width;
  };
  struct Shelf {
    int y, height;
    std::vector<Gap> gaps;  // from left to right, never side by side
  };
  static std::optional<Place> TakeFrom(Shelf& shelf, int width);

  int width_, height_;
  std::vector<Shelf> shelves_;  // from the first row on
};

}  // namespace engine
