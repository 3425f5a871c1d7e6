// Using what the player owns.

#include "server/rules/items.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "server/catalogue.h"
#include "server/rules/black_market.h"
#include "server/rules/bosses.h"
#include "server/rules/cards.h"

namespace loopback {
namespace {

// Handles the use of an item the player owns. UseItem checks the quantity, picks the effect by the
// item's category and takes the items away only at the end, so a refusal on the way costs none.
// OpenRandomBox serves one of these effects: it draws an item from the categories before
// kBossSpawnBox, leaving out random boxes, so that a box can't contain another.
void OpenRandomBox(Call& call) {
  std::vector<int> contents;
  for (const ContentRow& row : call.game.content.Get("item").Rows()) {
    ItemCategory category = CategoryOf(row);
    if (category != ItemCategory::kRandomBox && category < ItemCategory::kBossSpawnBox)
      contents.push_back(row.No());
  }
  if (!contents.empty()) Give(call.game, call.Me(), {AssetType::kItem, call.game.random.OneOf(contents)});
}

void UseItem(Call& call) {
  Game& game = call.game;
  Player& me = call.Me();
  PlayerRow owned = me.Find("tbl_item", call.Int("item_no"));
  // The lower bound keeps a negative quantity from adding items in the last line.
  int quantity = std::clamp(call.Int("item_quantity", 1), 1, 1000);
  if (!owned || owned.Int("cnt") < quantity) return call.Refuse(Refusal::kNotOwned);
  const ContentRow& item = game.content.Get("item").Find(owned.Int("idx"));
  // Only some categories need a card, so a missing one is refused in their cases and not here.
  PlayerRow card = me.Find("tbl_card", call.Int("card_no"));

  switch (CategoryOf(item)) {
    case ItemCategory::kRandomBox: OpenRandomBox(call); break;
    case ItemCategory::kCrystal:
    case ItemCategory::kPhilosopherStone: {
      if (!card) return call.Refuse(Refusal::kNotOwned);
      bool isCrystal = CategoryOf(item) == ItemCategory::kCrystal;
      // Up to this level a spirit eats them; the last ones may lead beyond it.
      const int limit =
          game.content.Constant(isCrystal ? "crystal_valid_level_max" : "philosopher_stone_valid_level_max");
      // The lower of the two levels decides: with a limit of 50 and a card that can reach 40, the
      // experience of level 40 counts.
      const ContentRow& oldest =
          game.content.Get("card_level").Find(std::min(limit, MostCardLevel(game, card)));
      // A level without experience in the table reads as the largest int, which in practice lets
      // the card go on eating.
      if (card.Int("exp") >= oldest.Int("exp", std::numeric_limits<int>::max())) {
        return call.Refuse(Refusal::kNotAvailable);
      }
      // Three items of effect 10 give 30. The bound is the card's own highest level, not the
      // item's limit.
      AddCardExp(game, card, item.Int("effect_amount", 10) * quantity, MostCardLevel(game, card));
      break;
    }
    case ItemCategory::kBossSpawnBox: SummonBoss(game, me); break;
    case ItemCategory::kBlackMarketScroll: Advise(game, me, AnyBlackMarket(game)); break;
    case ItemCategory::kCardLevelCapIncrease: {
      int most = game.content.Constant("card_level_cap_increase_max");
      if (!card || card.Int("level_cap_increase") >= most) return call.Refuse(Refusal::kNotAvailable);
      card.Add("level_cap_increase", 1);
      break;
    }
    default: return call.Refuse(Refusal::kNotAvailable);
  }
  owned.Add("cnt", -quantity);
}

constexpr Route kRoutes[] = {
    {"/api/use_item.php", UseItem},
};

}  // namespace

std::span<const Route> ItemRoutes() {
  return kRoutes;
}

}  // namespace loopback
