#pragma once

#include <vector>

#include "game/data/data_records.h"

enum class MagicStoneListSortingType : int {
  kNone = 0,  // as they came
  kByProperty = 1,
  kByGrade = 2,  // the best first
  kByWish = 3    // those that the player wants to keep first
};

std::vector<const MagicStoneData*> GetOwnMagicStones(MagicStoneListSortingType order);
