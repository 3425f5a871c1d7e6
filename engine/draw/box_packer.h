#pragma once

#include <array>
#include <memory>
#include <optional>

namespace engine {

// Finds room for small boxes that come and go in a large one.
class BoxPacker {
 public:
  struct Place {
    int x, y;
  };

  BoxPacker(int width, int height) : all_{0, 0, width, height} {}
  std::optional<Place> Take(int width, int height);
  void GiveBack(Place place);

 private:
  // Free, taken, or cut in two.
  struct Area {
    int x, y, width, height;
    bool isTaken = false;
    std::array<std::unique_ptr<Area>, 2> parts;

    bool IsFree() const { return !isTaken && !parts[0]; }
    Area* FindTightest(int width, int height);
    Area& CutOff(int width, int height);
    void GiveBack(Place place);
  };
  Area all_;
};

}  // namespace engine
