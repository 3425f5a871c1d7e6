/*
 * Reads an item's category and price, and applies the cap increases that work at once. UseAtOnce
 * takes no payment and treats whatever is not a rank increase as a friend increase, so
 * IsUsedAtOnce has to be asked first.
 */
#include "server/rules/items.h"

#include "server/rules/cards.h"
#include "server/rules/wings.h"

namespace loopback {

ItemCategory CategoryOf(const ContentRow& item) {
  return static_cast<ItemCategory>(item.Int("category") - 1);
}

Price PriceOfItem(const ContentRow& item) {
  Price price = PriceOf(item);
  if (price.gold > 0) price.spiritStones = 0;
  return price;
}

bool IsUsedAtOnce(const ContentRow& item) {
  return CategoryOf(item) == ItemCategory::kPlayerRankCapIncrease ||
         CategoryOf(item) == ItemCategory::kFriendCountCapIncrease;
}

void UseAtOnce(Call& call, const ContentRow& item) {
  bool isRank = CategoryOf(item) == ItemCategory::kPlayerRankCapIncrease;
  const char* field = isRank ? "rank" : "friend_count";
  const char* most = isRank ? "player_rank_cap_increase_max" : "friend_count_cap_increase_max";
  PlayerRow caps = call.Me().One("tbl_cap_increase");
  // Both refusals come before the first change, so a refused request leaves cap and rank as they
  // were.
  if (caps.Int(field) >= call.game.content.Constant(most)) return call.Refuse(Refusal::kNotAvailable);
  if (isRank && !IsAtHighestRank(call.game, call.Me())) return call.Refuse(Refusal::kNotYet);
  caps.Add(field, 1);
  if (isRank) {
    call.Me().One("tbl_play_info").Add("rank", 1);
    RefillWings(call.game, call.Me());
  }
}

}  // namespace loopback
