/*
 * Hands out places in a large box by cutting it into a binary tree of areas. Take picks the
 * tightest free leaf, cuts a corner of the exact size off it and marks that taken. GiveBack finds
 * the leaf again by its corner and joins halves that are both free.
 */
#include "engine/draw/box_packer.h"

#include <algorithm>

namespace engine {

std::optional<BoxPacker::Place> BoxPacker::Take(int width, int height) {
  Area* area = all_.FindTightest(width, height);
  if (!area) return std::nullopt;
  Area& box = area->CutOff(width, height);
  box.isTaken = true;
  return Place{box.x, box.y};
}

void BoxPacker::GiveBack(Place place) {
  all_.GiveBack(place);
}

// The free area in which the box leaves the narrowest strip.
BoxPacker::Area* BoxPacker::Area::FindTightest(int boxWidth, int boxHeight) {
  if (isTaken || width < boxWidth || height < boxHeight) return nullptr;
  if (!parts[0]) return this;
  Area* first = parts[0]->FindTightest(boxWidth, boxHeight);
  Area* second = parts[1]->FindTightest(boxWidth, boxHeight);
  if (!first || !second) return first ? first : second;
  const auto getStrip = [&](const Area* area) {
    return std::min(area->width - boxWidth, area->height - boxHeight);
  };
  return getStrip(first) <= getStrip(second) ? first : second;
}

// The corner of that size. The longer rest stays whole.
BoxPacker::Area& BoxPacker::Area::CutOff(int boxWidth, int boxHeight) {
  const int right = width - boxWidth, below = height - boxHeight;
  if (right == 0 && below == 0) return *this;
  // A 4 by 6 box in a 10 by 10 area leaves 6 at the right and 4 below, so the parts are 4 by 10
  // and 6 by 10. The next round cuts 4 by 6 off the first.
  if (right > below) {
    parts = {std::make_unique<Area>(Area{x, y, boxWidth, height}),
             std::make_unique<Area>(Area{x + boxWidth, y, right, height})};
  } else {
    parts = {std::make_unique<Area>(Area{x, y, width, boxHeight}),
             std::make_unique<Area>(Area{x, y + boxHeight, width, below})};
  }
  return parts[0]->CutOff(boxWidth, boxHeight);
}

void BoxPacker::Area::GiveBack(Place place) {
  if (!parts[0]) {
    isTaken = false;
    return;
  }
  // The halves differ in one coordinate only; the other comparison holds for both.
  const bool isInSecond = place.x >= parts[1]->x && place.y >= parts[1]->y;
  parts[isInSecond]->GiveBack(place);
  // Checked on the way back up, so one return can join several levels.
  if (parts[0]->IsFree() && parts[1]->IsFree()) parts = {};
}

}  // namespace engine
