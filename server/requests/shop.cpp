// What is bought with gold, spirit stones and real money.

#include <algorithm>
#include <cmath>
#include <string>

#include "server/catalogue.h"
#include "server/rules/goods.h"
#include "server/rules/items.h"
#include "server/rules/wings.h"

namespace loopback {
namespace {

constexpr char kPurchase[] = "purchase";  // what real money bought, as the game tells it

void BuyItem(Call& call) {
  int quantity = call.Int("item_quantity", 1);
  const ContentRow& item = call.game.content.Get("item").Find(call.Int("item_idx"));
  if (item.No() == 0 || quantity < 1 || quantity > 100) return call.Refuse(Refusal::kNotAvailable);

  Price price = PriceOfItem(item);
  if (price.IsFree()) return call.Refuse(Refusal::kNotAvailable);

  Player& me = call.Me();
  PlayerRow owned = me.FindWhere("tbl_item", "idx", item.No());
  int now = call.game.clock.Now();
  if (owned && now - owned.Int("last_buy_time") < item.Int("cool_time")) return call.Refuse(Refusal::kNotYet);
  if (!Pay(call, price * quantity)) return;
  if (IsUsedAtOnce(item)) return UseAtOnce(call, item);
  Give(call.game, me, {AssetType::kItem, item.No(), 0, quantity});
  me.FindWhere("tbl_item", "idx", item.No()).Set("last_buy_time", now);
}

void BuyGold(Call& call) {
  const ContentRow& offer = call.game.content.Get("gold_shop_item").Find(call.Int("gold_shop_item_idx"));
  int price = offer.Int(offer.Flag("on_event") ? "spirit_stone_payment_on_event" : "spirit_stone_payment");
  if (offer.No() == 0 || price <= 0) return call.Refuse(Refusal::kNotAvailable);
  if (Pay(call, {.spiritStones = price})) {
    Give(call.game, call.Me(), {AssetType::kGold, 0, 0, offer.Int("gold_amount")});
  }
}

// Every refill of a day is dearer than the last.
void RefillPlayCoin(Call& call) {
  const Content& content = call.game.content;
  PlayerRow balance = call.Me().One("tbl_balance");
  int today = call.game.clock.DailyId();
  int refills = balance.Int("play_coin_refill_daily_id") == today ? balance.Int("play_coin_refill_cnt") : 0;
  int price = std::min(content.Constant("need_spirit_stone_to_refill_play_coin") * (refills + 1),
                       content.Constant("need_spirit_stone_to_refill_play_coin_max"));
  if (!Pay(call, {.spiritStones = price})) return;
  balance.Set("play_coin_refill_daily_id", today);
  balance.Set("play_coin_refill_cnt", refills + 1);
  RefillWings(call.game, call.Me());
}

void PackageList(Call& call) {
  for (const PlayerRow& offer : call.Me().Rows("tbl_package_shop_item")) {
    if (call.game.content.Get("package_shop_item").Find(offer.Int("idx")).No() == 0) {
      PlayerRow(offer).Remove();
    }
  }
}

// A purchase has two steps: the game asks whether it may start, then shows the store's receipt. The payload
// names the offer, so that the store's answer fits it.
bool IsFirstStep(Call& call, const char* rowParameter) {
  if (call.Int("verify_only") != 1) return false;
  call.Reply(rowParameter, call.Int(rowParameter));
  call.Reply("payload", std::string(rowParameter) + ":" + call.Text(rowParameter));
  return true;
}

// A receipt counts once, for one player, with whom its fingerprint stays.
bool TakeReceipt(Call& call) {
  std::string receipt = call.Text("receipt");
  if (receipt.empty()) {
    call.Refuse(Refusal::kNotAvailable);
    return false;
  }
  std::string note = "receipt:" + crypto::Fingerprint(receipt);
  for (const auto& [id, player] : call.game.people.All()) {
    if (!player.Note(note)) continue;
    call.Refuse(Refusal::kPurchaseProcessed);
    return false;
  }
  call.Me().SetNote(note, 1);
  return true;
}

// 9.99 counts as 10.
int DollarsOf(const ContentRow& offer, std::string_view field) {
  return static_cast<int>(std::lround(offer.Number(field)));
}

void BuySpiritStone(Call& call) {
  const ContentRow& offer =
      call.game.content.Get("spirit_stone_shop_item").Find(call.Int("spirit_stone_shop_item_idx"));
  if (offer.No() == 0) return call.Refuse(Refusal::kNotAvailable);
  if (IsFirstStep(call, "spirit_stone_shop_item_idx") || !TakeReceipt(call)) return;
  call.Me().One("tbl_balance").Add("spirit_stone_from_cash", offer.Int("spirit_stone_amount"), kPurchase);
  call.Reply("cash_payment",
             DollarsOf(offer, offer.Flag("on_event") ? "aos_cash_payment_on_event" : "aos_cash_payment"));
}

void BuyPackage(Call& call) {
  const Content& content = call.game.content;
  const ContentRow& package = content.Get("package_shop_item").Find(call.Int("package_shop_item_idx"));
  PlayerRow offer = call.Me().FindWhere("tbl_package_shop_item", "idx", package.No());
  // What has been paid for is given, also if it has left the shop meanwhile.
  const bool isOnSale = offer && !offer.Int("sold_out"), isPaid = call.Int("verify_only") != 1;
  if (package.No() == 0 || (!isPaid && !isOnSale)) return call.Refuse(Refusal::kNotAvailable);
  if (IsFirstStep(call, "package_shop_item_idx") || !TakeReceipt(call)) return;
  for (const ContentRow& row : content.Get("grouped_asset").Rows()) {
    if (row.Text("group_name") == package.Text("asset_group_name"))
      Give(call.game, call.Me(), ReadAsset(row), kPurchase);
  }
  offer.Set("sold_out", 1);
  call.Reply("cash_payment", DollarsOf(package, "aos_cash_payment"));
}

void UseCoupon(Call& call) {
  std::string coupon = call.Text("coupon");
  std::string note = "coupon:" + coupon;
  if (coupon != "WELCOME" || call.Me().Note(note)) return call.Refuse(Refusal::kCouponUnknown);
  call.Me().SetNote(note, 1);
  SendGift(call.game, call.Me(), {AssetType::kSpiritStone, 0, 0, 20}, "WELCOME", "");
}

constexpr Route kRoutes[] = {
    {"/api/buy_item.php", BuyItem},
    {"/api/buy_gold.php", BuyGold},
    {"/api/refill_play_coin.php", RefillPlayCoin},
    {"/api/package_list.php", PackageList},
    {"/api/buy_spirit_stone.php", BuySpiritStone},
    {"/api/buy_package.php", BuyPackage},
    {"/api/use_coupon.php", UseCoupon},
};

}  // namespace

std::span<const Route> ShopRoutes() {
  return kRoutes;
}

}  // namespace loopback
