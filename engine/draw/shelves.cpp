/*
 * Hands out places in a large box by stacking shelves from y = 0 and filling each from its gaps.
 * Take prefers the lowest shelf that fits and puts up a new one when none does; GiveBack joins the
 * gaps again and removes empty shelves at the end. Both rely on gaps that are sorted and don't
 * touch.
 */
#include "engine/draw/shelves.h"

#include <algorithm>

namespace engine {

std::optional<Shelves::Place> Shelves::Take(int width, int height) {
  const int end = shelves_.empty() ? 0 : shelves_.back().y + shelves_.back().height;
  const bool hasRoomBelow = end + height <= height_ && width <= width_;
  // A box may stand on a shelf that is a little too high; on any when no more can be put up.
  const int highest = hasRoomBelow ? height + height / 4 + 2 : height_;
  std::vector<Shelf*> fitting;
  for (Shelf& shelf : shelves_) {
    if (shelf.height >= height && shelf.height <= highest) fitting.push_back(&shelf);
  }
  std::stable_sort(fitting.begin(), fitting.end(), [](Shelf* a, Shelf* b) { return a->height < b->height; });
  for (Shelf* shelf : fitting) {
    if (auto place = TakeFrom(*shelf, width)) return place;
  }
  if (!hasRoomBelow) return std::nullopt;
  shelves_.push_back({end, height, {{0, width_}}});
  return TakeFrom(shelves_.back(), width);
}

std::optional<Shelves::Place> Shelves::TakeFrom(Shelf& shelf, int width) {
  auto gap =
      std::find_if(shelf.gaps.begin(), shelf.gaps.end(), [&](Gap each) { return each.width >= width; });
  if (gap == shelf.gaps.end()) return std::nullopt;
  const Place place{gap->x, shelf.y};
  gap->x += width;
  gap->width -= width;
  // An empty gap would keep its neighbours from being joined.
  if (gap->width == 0) shelf.gaps.erase(gap);
  return place;
}

// The width must be the one given to Take. The y alone identifies the shelf.
void Shelves::GiveBack(Place place, int width) {
  auto shelf = std::find_if(shelves_.begin(), shelves_.end(), [&](Shelf& each) { return each.y == place.y; });
  if (shelf == shelves_.end()) return;
  auto& gaps = shelf->gaps;
  auto right = std::find_if(gaps.begin(), gaps.end(), [&](Gap each) { return each.x > place.x; });
  right = gaps.insert(right, {place.x, width});
  // With gaps at 0 to 10 and 30 to 100, giving back 10 to 30 first makes 10 to 100, then 0 to 100.
  if (right + 1 != gaps.end() && right->x + right->width == (right + 1)->x) {
    right->width += (right + 1)->width;
    gaps.erase(right + 1);
  }
  if (right != gaps.begin() && (right - 1)->x + (right - 1)->width == right->x) {
    (right - 1)->width += right->width;
    gaps.erase(right);
  }
  // What stands at the end and is empty makes room for shelves of another height.
  const auto isEmpty = [&](const Shelf& each) {
    return each.gaps.size() == 1 && each.gaps[0].width == width_;
  };
  while (!shelves_.empty() && isEmpty(shelves_.back())) shelves_.pop_back();
}

}  // namespace engine
