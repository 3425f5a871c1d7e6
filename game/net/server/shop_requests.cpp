/*
 * Keeps one static table of the calls that spend or hand out currency and items, together with the
 * methods that start them. A request method turns its arguments into text parameters and passes
 * them to Request under a type string, which has to match the type of a table row letter for
 * letter. The row then gives the address and the commands that tell the UI of the outcome. Two
 * rows add a function that sends more detail, and round_gacha hands its whole reply to a method of
 * its own. Using an item ends in RequestUseItem, whichever way the item was picked.
 */
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"

// What spends or gives currency and items: shops, used items, summons, the black market.

namespace {

using Util::Int2Str;
using enum UiCommandType;

// Works from the user data and not from the reply, so the list of used items must be filled by the
// time it runs.
void TellItemUsed(const ServerReply&) {
  std::vector<int> used;
  Me().GetUsedItemList(used);
  // With nothing used there is no front() to read, and no command is posted.
  if (used.empty()) return;
  // Numbers of the table's own field, not of ItemCategory.
  switch (ClientDb::GetDBAttribute("item", used.front(), "category").ToInt()) {
    // The first used item alone picks the command, so several used at once are told as one. A
    // number without a case, say 3, posts nothing from here.
    case 2: PostUiCommand(kRandomBoxOpened, Me().GetGeneratedItemDbNo()); break;
    case 4:
    case 5: PostUiCommand(kCrystalUsed); break;
    case 7: PostUiCommand(kBossAppeared); break;
    case 8: PostUiCommand(kBlackMarketScrollUsed); break;
    case 9: PostUiCommand(kCardLevelCapItemUsed); break;
    default: break;
  }
}

// The gacha_2 row lists no onOk command, so this one brings the news of success, with the count as
// one number and the discount levels as a list.
void TellSummonedInARow(const ServerReply& reply) {
  PostUiCommand(kConsecutiveSummonFinished, Util::GetJsonInt(reply.document, "count"),
                Util::GetJsonInts(reply.document, "discount_level"));
}

}  // namespace

// The array is a static local: it is built on the first call and lives until the program ends, so
// the span stays valid for a caller who keeps it. Designated initialisers must follow the order in
// which ServerRequest declares its fields, and a field left out takes its default.
std::span<const ServerRequest> GetShopRequests() {
  static const ServerRequest requests[] = {
      {.type = "buy_item",
       .path = "/api/buy_item.php",
       .onOk = {kItemsChanged, kReinforcementItemBought, kItemBought},
       .resend = true},
      {.type = "buy_discount_sale_item",
       .path = "/api/buy_bm_special_item.php",
       .onOk = {kBlackMarketSpecialItemBought},
       .resend = true},
      {.type = "buy_gold", .path = "/api/buy_gold.php", .resend = true},
      // The ready room lowers the busy count once it has handled the second of these.
      {.type = "refill_play_coin",
       .path = "/api/refill_play_coin.php",
       .onOk = {kShowLoadingDeco, kWingsRefilled},
       .resend = true},
      {.type = "package_list", .path = "/api/package_list.php"},
      {.type = "use_item",
       .path = "/api/use_item.php",
       .onOk = {kItemsChanged},
       .onFailure = {kItemUseFailed},
       .applied = TellItemUsed,
       .failureBeforeBox = true,
       .resend = true},
      {.type = "summon_point_gacha",
       .path = "/api/summon_point_gacha.php",
       .onOk = {kCardSummonedWithSummonPoint},
       .resend = true},
      {.type = "spirit_stone_gacha",
       .path = "/api/spirit_stone_gacha.php",
       .onOk = {kCardSummonedWithSpiritStone},
       .resend = true},
      {.type = "spirit_stone_attribute_gacha",
       .path = "/api/spirit_stone_gacha_bm_elemental.php",
       .onOk = {kBlackMarketElementCardSummoned},
       .onFailure = {kBlackMarketElementCardSummonFailed},
       .failureBeforeBox = true,
       .resend = true},
      {.type = "medal_gacha",
       .path = "/api/medal_gacha.php",
       .onOk = {kCardSummonedWithMedal},
       .resend = true},
      {.type = "gacha_2", .path = "/api/gacha2.php", .applied = TellSummonedInARow, .resend = true},
      {.type = "spirit_stone_gacha_bm_selective",
       .path = "/api/spirit_stone_gacha_bm_selective.php",
       .onOk = {kBlackMarketSelectiveCardSummoned},
       .resend = true},
      {.type = "spirit_stone_gacha_bm_magicstone",
       .path = "/api/spirit_stone_gacha_bm_magicstone.php",
       .onOk = {kBlackMarketMagicStoneSummoned},
       .resend = true},
      {.type = "reset_bm_selective",
       .path = "/api/reset_bm_selective.php",
       .onOk = {kBlackMarketSelectiveCardsReset},
       .resend = true},
      {.type = "reset_bm_magic_stone",
       .path = "/api/reset_bm_magicstone.php",
       .onOk = {kBlackMarketMagicStonesReset},
       .resend = true},
      {.type = "black_market_open", .path = "/api/open_bm.php", .onOk = {kBlackMarketOpened}, .resend = true},
      {.type = "round_gacha",
       .path = "/api/round_gacha.php",
       .answer = &ServerCommunicator::ResponseRoundGacha},
      {.type = "round_gacha_refresh",
       .path = "/api/round_gacha_refresh.php",
       .announce = kRefreshTodayGachaReplied,
       .resend = true},
      {.type = "use_coupon",
       .path = "/api/use_coupon.php",
       .announce = kUseCouponReplied,
       .failureBeforeBox = true,
       .resend = true,
       .errorReply = kShowCouponInput},
  };
  return requests;
}

// -- Shops

void ServerCommunicator::RequestBuyItem(int itemIdx, int quantity) {
  // Numbers travel as text: item 12 with quantity 3 goes out as item_idx "12" and item_quantity
  // "3".
  Request("buy_item", {{"item_idx", Int2Str(itemIdx)}, {"item_quantity", Int2Str(quantity)}});
}

// The type speaks of a discount sale, while the address and the success command speak of the black
// market. Search for both when you follow this call.
void ServerCommunicator::RequestBuyDiscountSaleItem(int itemIdx) {
  Request("buy_discount_sale_item", {{"item_idx", Int2Str(itemIdx)}});
}

void ServerCommunicator::RequestBuyGold(int goldShopItemIdx) {
  // While IsBusy() holds, the call is dropped without Refuse or a command, so the caller hears
  // nothing of it and a repeated tap doesn't ask for the gold twice.
  if (!IsBusy()) Request("buy_gold", {{"gold_shop_item_idx", Int2Str(goldShopItemIdx)}});
}

void ServerCommunicator::RequestRefillPlayCoin() {
  Request("refill_play_coin", {});
}
void ServerCommunicator::RequestPackageList() {
  Request("package_list", {});
}

void ServerCommunicator::RequestUseCoupon(const std::string& coupon) {
  Request("use_coupon", {{"coupon", coupon}});
}

// -- Items

void ServerCommunicator::RequestUseItem(int itemNo, int quantity, const CardData* card) {
  // A negative number can't name an item record, so the call ends in Refuse under the type that a
  // sent request would have had. Zero passes.
  if (itemNo < 0) return Refuse("use_item");
  Params params = {{"item_no", Int2Str(itemNo)}, {"item_quantity", Int2Str(quantity)}};
  // The server gets the card's recordKey, not its index in the player's list. Without a card the
  // parameter is left out altogether.
  if (card) params["card_no"] = Int2Str(card->recordKey);
  Request("use_item", params);
}

void ServerCommunicator::RequestUseCrystal(int cardIndex, const std::string& itemId, int quantity) {
  const CardData* card = Me().FindCardData(cardIndex);
  // In RequestUseItem a null card means an item that needs none. Without this check a card that
  // isn't found would send the crystal off with no card_no.
  if (!card) return Refuse("use_item");
  RequestUseItem(Me().GetItemSvNo(itemId), quantity, card);
}

// Works as RequestUseCrystal does, but finds the item by index and uses exactly one.
void ServerCommunicator::RequestUseItemForCard(int itemIndex, int cardIndex) {
  const CardData* card = Me().FindCardData(cardIndex);
  if (!card) return Refuse("use_item");
  RequestUseItem(Me().GetItemSvNo(itemIndex), 1, card);
}

void ServerCommunicator::RequestUseRandomBox() {
  // The caller names no box, as the lookup by category picks the record. What came out of it is
  // told later by TellItemUsed.
  RequestUseItem(Me().GetItemSvNo(ItemCategory::kRandomBox), 1, nullptr);
}

void ServerCommunicator::RequestUseRune(int itemIndex) {
  RequestUseItem(Me().GetItemSvNo(itemIndex), 1, nullptr);
}

// -- Summons

void ServerCommunicator::RequestSummonPointGacha() {
  Request("summon_point_gacha", {});
}

void ServerCommunicator::RequestSpiritStoneGacha(int expectedDiscountLevel) {
  // The level goes out even when it is negative, unlike in RequestGacha2.
  Request("spirit_stone_gacha", {{"expected_discount_level", Int2Str(expectedDiscountLevel)}});
}

void ServerCommunicator::RequestSpiritStoneAttributeGacha(CardType cardType) {
  // The element travels as a word and not as the enum's number. A type other than these three
  // still sends the request, with the word left empty.
  std::string element = cardType == CardType::kFire    ? "fire"
                        : cardType == CardType::kWater ? "water"
                        : cardType == CardType::kLight ? "light"
                                                       : "";
  Request("spirit_stone_attribute_gacha", {{"elemental", element}});
}

void ServerCommunicator::RequestMedalGacha() {
  Request("medal_gacha", {});
}

void ServerCommunicator::RequestGacha2(int type, int count, int expectedDiscountLevel) {
  Params params = {{"type", Int2Str(type)}, {"count", Int2Str(count)}};
  // A negative level means that none is expected. Type 1, count 10 and level -1 send two
  // parameters; level 0 sends three.
  if (expectedDiscountLevel >= 0) params["expected_discount_level"] = Int2Str(expectedDiscountLevel);
  Request("gacha_2", params);
}

// -- The black market and today's gacha

void ServerCommunicator::RequestSpiritStoneGachaBMSelective() {
  Request("spirit_stone_gacha_bm_selective", {});
}
void ServerCommunicator::RequestSpiritStoneGachaBMMagicStone() {
  Request("spirit_stone_gacha_bm_magicstone", {});
}
void ServerCommunicator::RequestResetBMSelective() {
  Request("reset_bm_selective", {});
}
void ServerCommunicator::RequestResetBMMagicStone() {
  // The type writes magic_stone with an underscore, the address and the matching gacha's type
  // don't. The row is found by the spelling used here.
  Request("reset_bm_magic_stone", {});
}

void ServerCommunicator::RequestBlackMarketOpen(int rewardType) {
  Request("black_market_open", {{"bm", Int2Str(rewardType)}});
}

void ServerCommunicator::RequestRoundGacha() {
  Request("round_gacha", {});
}

// Stands in the row as its answer, so it deals with success, a lost reply and a refusal itself.
void ServerCommunicator::ResponseRoundGacha(const ServerReply& reply) {
  if (reply.ok) {
    // The bar must hold the gold back before it arrives: the wheel still turns.
    PostUiCommand(kHoldBackGoldOfOperation, "round_gacha");
    ApplyRows(reply);
  } else if (reply.IsLost()) {
    // The request goes out again, so its outcome is still open. Without the return,
    // kPlayTodayGachaReplied would report a failure to the wheel while the repeat may yet succeed.
    DoReRequest();
    return;
  } else {
    ShowResponseErrorMessageBox(reply.document, kCloseOnly);
  }
  // Posted after success and after a refusal alike, so whoever waits for the result goes on in
  // both cases.
  PostUiCommand(kPlayTodayGachaReplied, reply.ok);
}

void ServerCommunicator::RequestRoundGachaRefresh() {
  Request("round_gacha_refresh", {{"with_gold", "1"}});
}
