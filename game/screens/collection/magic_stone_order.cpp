/*
 * Sorts the player's magic stones by a key of up to four numbers, compared from left to right.
 */
#include "game/screens/collection/magic_stone_order.h"

#include <algorithm>
#include <array>

#include "game/data/user_data.h"

namespace {

// What stands first weighs most, and the smaller one comes first.
std::array<int, 4> GetPlace(const MagicStoneData& stone, MagicStoneListSortingType order) {
  const int element = static_cast<int>(stone.type), rank = static_cast<int>(stone.grade);
  switch (order) {
    // The minus turns the order round: ranks 3 and 1 become -3 and -1, so the 3 comes first.
    case MagicStoneListSortingType::kByProperty: return {element, stone.idx, -rank, stone.sortIndex};
    case MagicStoneListSortingType::kByGrade: return {-rank, element, stone.sortIndex};
    case MagicStoneListSortingType::kByWish: return {-stone.mark, -rank, element, stone.sortIndex};
    // All keys are equal here, so the stable sort leaves the stones as they came.
    default: return {};
  }
}

}  // namespace

std::vector<const MagicStoneData*> GetOwnMagicStones(MagicStoneListSortingType order) {
  // These point to the player's own records and aren't copies, so use them before his stones
  // change.
  std::vector<const MagicStoneData*> stones;
  for (const MagicStoneData& stone : Me().GetMagicStoneDataList()) stones.push_back(&stone);
  std::stable_sort(stones.begin(), stones.end(), [order](const MagicStoneData* a, const MagicStoneData* b) {
    return GetPlace(*a, order) < GetPlace(*b, order);
  });
  return stones;
}
