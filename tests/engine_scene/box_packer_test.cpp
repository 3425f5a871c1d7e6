/*
 * Takes and gives back boxes of random size in a 256 x 256 area, while a plain list mirrors what
 * is out. Each new box is checked against the list for overlaps and against the borders. At the
 * end everything is returned, and the area must be whole again.
 */
#include "engine/draw/box_packer.h"

#include <gtest/gtest.h>

#include <random>
#include <vector>

namespace engine {
namespace {

TEST(BoxPacker, BoxesComeAndGoWithoutEverOverlapping) {
  struct Box {
    int x, y, width, height;
    bool Meets(const Box& o) const {
      // Boxes that only share an edge do not meet.
      return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
    }
  };
  constexpr int kSide = 256;
  BoxPacker packer(kSide, kSide);
  std::vector<Box> boxes;
  std::minstd_rand random;
  int refused = 0;
  for (int i = 0; i < 3000; ++i) {
    // Every 500 rounds the odds change between 5 and 3 in 8, so the area fills up and drains in
    // turn.
    const bool grows = random() % 8 < (i / 500 % 2 ? 3 : 5);
    if (!grows && !boxes.empty()) {
      std::swap(boxes[random() % boxes.size()], boxes.back());
      packer.GiveBack({boxes.back().x, boxes.back().y});
      boxes.pop_back();
    } else if (grows) {
      Box box{0, 0, 1 + static_cast<int>(random() % 60), 1 + static_cast<int>(random() % 60)};
      const auto place = packer.Take(box.width, box.height);
      if (!place) {
        ++refused;
        continue;
      }
      box.x = place->x;
      box.y = place->y;
      ASSERT_TRUE(box.x >= 0 && box.y >= 0 && box.x + box.width <= kSide && box.y + box.height <= kSide);
      for (const Box& other : boxes) ASSERT_FALSE(box.Meets(other));
      boxes.push_back(box);
    }
  }
  EXPECT_GT(refused, 0);
  for (const Box& box : boxes) packer.GiveBack({box.x, box.y});
  // Fits only if the freed pieces were joined again.
  EXPECT_TRUE(packer.Take(kSide, kSide)) << "all of it is free again";
  EXPECT_FALSE(packer.Take(1, 1));
}

}  // namespace
}  // namespace engine
