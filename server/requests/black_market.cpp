// The black market's offers and draws.

#include "server/rules/black_market.h"

#include <string>

#include "server/catalogue.h"
#include "server/rules/cards.h"
#include "server/rules/goods.h"
#include "server/rules/magic_stones.h"

namespace loopback {
namespace {

// The first opening of a day is free, the next ones cost more and more runes.
void Open(Call& call) {
  // The number comes from the client, so only the three known markets get as far as choosing a
  // table.
  auto market = static_cast<AdviceRewardType>(call.Int("bm"));
  if (market != AdviceRewardType::kSpecial && market != AdviceRewardType::kCard &&
      market != AdviceRewardType::kMagicStone) {
    return call.Refuse(Refusal::kNotAvailable);
  }
  // A market that is still open costs nothing and keeps its offers; the request counts as done.
  if (IsOpen(call.game, call.Me(), market)) return;
  PlayerRow offer = call.Me().One(TableOf(market));
  // An offer from an earlier market day is free whatever its count says, so yesterday's openings
  // don't raise today's price.
  bool isFree = offer.Int("daily_id") != call.game.clock.BlackMarketDailyId() || offer.Int("open_count") == 0;
  if (!isFree) {
    const ContentRow& row =
        call.game.content.Get("item_black_market").FindWhere("idx", std::to_string(PriceRowOf(market)));
    // The base price is multiplied by the openings so far: at a base of 10, a count of 1 costs 10
    // and a count of 3 costs 30.
    if (!Pay(call, PriceOf(row) * offer.Int("open_count"))) return;
  }
  OpenBlackMarket(call.game, call.Me(), market);
}

void BuySpecialItem(Call& call) {
  Player& me = call.Me();
  PlayerRow offer = me.One("tbl_bm_special");
  int no = call.Int("item_idx");
  // 0 is no item; without this test it would match a slot whose item number is 0.
  if (no == 0 || !IsOpen(call.game, me, AdviceRewardType::kSpecial))
    return call.Refuse(Refusal::kNotAvailable);
  for (int slot = 1; slot <= 6; ++slot) {
    std::string count = "item_count_" + std::to_string(slot);
    // Goes on past a sold-out slot, so an item that stands in two slots can still be bought from
    // the other.
    if (offer.Int("item_idx_" + std::to_string(slot)) != no || offer.Int(count) == 0) continue;
    const ContentRow& item = call.game.content.Get("black_market_special_item").Find(no);
    PlayerRow traded = me.FindWhere("tbl_item", "idx", item.Int("item_idx"));
    // A purchase takes goods in trade as well as its price, so the player must hold enough of them
    // before anything is taken.
    if (traded.Int("cnt") < item.Int("item_quantity")) return call.Refuse(Refusal::kNotOwned);
    if (!Pay(call, PriceOf(item))) return;
    traded.Add("cnt", -item.Int("item_quantity"));
    offer.Add(count, -1);
    // Ends the search: one request buys from one slot.
    return Give(call.game, me, ReadAsset(item));
  }
  // No slot offers the item, or each that does is sold out.
  call.Refuse(Refusal::kNotAvailable);
}

void DrawByElement(Call& call) {
  std::string element = call.Text("elemental");
  // The elements are bits for the card filter: fire 1, water 2, light 4. Another word gives 0 and
  // is refused before anything is paid.
  int bit = element == "fire" ? 1 : element == "water" ? 2 : element == "light" ? 4 : 0;
  if (bit == 0) return call.Refuse(Refusal::kNotAvailable);
  if (!Pay(call, {.spiritStones = call.game.content.Constant("need_spirit_stone_for_bm_elemental_summon")}))
    return;
  // Card and grade are thrown separately; the grade is 3, 4 or 5, each about as likely.
  GiveCard(call.game, call.Me(), call.game.random.OneOf(DrawableCards(call.game.content, bit)),
           call.game.random.Between(3, 5), 1, "spirit_stone_gacha_bm_elemental");
}

// Takes one of the three things on show.
void DrawFromList(Call& call, AdviceRewardType market) {
  Player& me = call.Me();
  PlayerRow offer = me.One(TableOf(market));
  if (!IsOpen(call.game, me, market) || offer.Int("buy_count") < 1)
    return call.Refuse(Refusal::kNotAvailable);
  bool isCard = market == AdviceRewardType::kCard;
  // Only stones need room in the bag, and this is asked before the price is paid.
  if (!isCard && FreeStoneSlots(call.game, me) < 1) return call.Refuse(Refusal::kInventoryFull);
  if (!Pay(call, {.spiritStones = call.game.content.Constant("need_spirit_stone_for_bm_selective_summon")}))
    return;
  offer.Add("buy_count", -1);
  // Chance picks the slot, not the player. Slots count from 1, as the field names do: a 2 reads
  // card_idx_2 and card_grade_2.
  std::string slot = std::to_string(call.game.random.Between(1, 3));
  if (isCard) {
    GiveCard(call.game, me, offer.Int("card_idx_" + slot), offer.Int("card_grade_" + slot), 1,
             "spirit_stone_gacha_bm_selective");
  } else {
    GiveMagicStone(call.game, me, offer.Int("magicstone_idx_" + slot), offer.Int("magicstone_grade_" + slot),
                   "spirit_stone_gacha_bm_magicstone");
  }
}

void ResetList(Call& call, AdviceRewardType market) {
  PlayerRow offer = call.Me().One(TableOf(market));
  // A list with no draws left can't be reset, even when resets remain.
  if (!IsOpen(call.game, call.Me(), market) || offer.Int("buy_count") < 1 || offer.Int("reset_count") < 1) {
    return call.Refuse(Refusal::kNotAvailable);
  }
  int price = call.game.content.Constant("need_spirit_stone_for_bm_selective_summon_reset");
  if (!Pay(call, {.spiritStones = price})) return;
  offer.Add("reset_count", -1);
  FillBlackMarket(call.game, call.Me(), market);
}

// The card and the stone market share their handlers; the lambdas only fix which market is meant.
constexpr Route kRoutes[] = {
    {"/api/open_bm.php", Open},
    {"/api/buy_bm_special_item.php", BuySpecialItem},
    {"/api/spirit_stone_gacha_bm_elemental.php", DrawByElement},
    {"/api/spirit_stone_gacha_bm_selective.php",
     [](Call& call) { DrawFromList(call, AdviceRewardType::kCard); }},
    {"/api/spirit_stone_gacha_bm_magicstone.php",
     [](Call& call) { DrawFromList(call, AdviceRewardType::kMagicStone); }},
    {"/api/reset_bm_selective.php", [](Call& call) { ResetList(call, AdviceRewardType::kCard); }},
    {"/api/reset_bm_magicstone.php", [](Call& call) { ResetList(call, AdviceRewardType::kMagicStone); }},
};

}  // namespace

std::span<const Route> BlackMarketRoutes() {
  return kRoutes;
}

}  // namespace loopback
