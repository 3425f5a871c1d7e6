// Summons of cards and magic stones, one or many at a time, and today's roulette.

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "server/catalogue.h"
#include "server/rules/cards.h"
#include "server/rules/goods.h"
#include "server/rules/magic_stones.h"
#include "server/rules/new_day.h"
#include "server/rules/new_player.h"

namespace loopback {
namespace {

constexpr int kChanceOfDiscount = 15;
constexpr int kSpinsADay = 3;
constexpr int kSmallCrystal = 1;
constexpr char kHasSummoned[] = "has_summoned";  // a player's note

// The numbers that the game gives to the ways of summoning; their odds and prices stand in the table
// "summon".
enum Kind {
  kCardBySpiritStone = 1,
  kCardByMedal = 2,
  kCardByPoint = 4,
  kStoneBySpiritStone = 9,
  kStoneByPiece = 10,
  kStoneByGold = 11,
  kStoneByPoint = 12,
  kCardByTicket = 13,
  kStoneByScroll = 14,
};

bool IsStone(const ContentRow& summon) {
  return summon.Text("of") == "magic_stone";
}

const ContentRow& FindSummon(const Call& call, int kind) {
  return call.game.content.Get("summon").Find(kind);
}

// 0 is a gift instead of a spirit.
int DrawGrade(Random& random, const ContentRow& summon, bool canBeGift) {
  const int gift = summon.Int("gift");
  int drawn = canBeGift ? random.Below(100) - gift : random.Below(100 - gift);
  if (drawn < 0) return 0;
  for (int grade = 1; grade <= kMaxCardGrade; ++grade) {
    drawn -= summon.Int("chance_" + std::to_string(grade));
    if (drawn < 0) return grade;
  }
  return 1;
}

// Now and then gold or a crystal comes, but never at the very first time.
void GiveResult(Call& call, const ContentRow& summon, const std::string& operation) {
  Player& me = call.Me();
  const bool canBeGift = me.Note(kHasSummoned) && !IsBeforeFirstSummon(me);
  int grade = DrawGrade(call.game.random, summon, canBeGift);
  if (grade == 0) {
    const bool isGold = call.game.random.Percent(50);
    const Asset gift = isGold ? Asset{AssetType::kGold, 0, 0, 500} : Asset{AssetType::kItem, kSmallCrystal};
    return Give(call.game, me, gift, operation);
  }
  me.SetNote(kHasSummoned, 1);
  if (IsStone(summon)) {
    GiveMagicStone(call.game, me, 0, grade, operation);
  } else {
    int card = call.game.random.OneOf(DrawableCards(call.game.content));
    GiveCard(call.game, me, card, grade, 1, operation);
  }
}

int UnitPrice(Call& call, const ContentRow& summon) {
  return std::max(0, call.game.content.Constant(summon.Text("price")));
}

// Tickets are used before spirit stones.
const ContentRow& PreferTicket(Call& call, const ContentRow& summon) {
  if (summon.Text("pays") != "spirit_stone") return summon;
  const ContentRow& ticket = FindSummon(call, IsStone(summon) ? kStoneByScroll : kCardByTicket);
  int owned = IsStone(summon) ? call.Me().One("tbl_magicstone_conf").Int("scroll")
                              : call.Me().One("tbl_balance").Int("premium_ticket");
  return owned >= UnitPrice(call, ticket) ? ticket : summon;
}

int DiscountLevel(Call& call) {
  PlayerRow discount = call.Me().One("tbl_gacha_discount");
  return call.game.clock.Now() < discount.Int("end_time") ? discount.Int("level") : 0;
}

// Spirit-stone summons are cheaper for a while after a lucky one. The game names the discount that it has
// shown. Tells the levels of the discounts that were used up.
std::optional<std::vector<int>> PayDiscounted(Call& call, const ContentRow& summon, int price) {
  const bool canBeCheaper = summon.Text("pays") == "spirit_stone";
  const int level = canBeCheaper ? DiscountLevel(call) : 0;
  if (canBeCheaper && call.Int("expected_discount_level", level) != level) {
    call.Refuse(Refusal::kDiscountOver);
    return std::nullopt;
  }
  if (level > 0) {
    std::string effect = "gacha_discount_level_" + std::to_string(level) + "_effect";
    price = std::max(0, price - call.game.content.Constant(effect));
  }
  if (!Pay(call, PriceIn(summon.Text("pays"), price))) return std::nullopt;

  if (canBeCheaper) {
    PlayerRow discount = call.Me().One("tbl_gacha_discount");
    bool isLucky = level < 2 && call.game.random.Percent(kChanceOfDiscount);
    discount.Set("level", isLucky ? level + 1 : 0);
    discount.Set("end_time",
                 isLucky ? call.game.clock.Now() + call.game.content.Constant("gacha_discount_duration") : 0);
  }
  return level > 0 ? std::vector<int>{level} : std::vector<int>{};
}

void SummonOne(Call& call, Kind kind) {
  const ContentRow& summon = PreferTicket(call, FindSummon(call, kind));
  if (IsStone(summon) && FreeStoneSlots(call.game, call.Me()) < 1)
    return call.Refuse(Refusal::kInventoryFull);
  if (PayDiscounted(call, summon, UnitPrice(call, summon))) GiveResult(call, summon, "");
}

void SummonMany(Call& call) {
  const ContentRow& named = FindSummon(call, call.Int("type"));
  int count = call.Int("count");
  if (named.No() == 0 || count < 1 || count > 10) return call.Refuse(Refusal::kNotAvailable);
  // A box about tickets for stones asks in the name of spirit stones.
  const ContentRow& summon = IsStone(named) ? PreferTicket(call, named) : named;
  if (IsStone(summon) && FreeStoneSlots(call.game, call.Me()) < count)
    return call.Refuse(Refusal::kInventoryFull);

  int price = UnitPrice(call, summon) * count;
  int results = count;
  if (count == 10 && (summon.No() == kCardBySpiritStone || summon.No() == kCardByTicket)) {
    results += 2;
    if (summon.No() == kCardBySpiritStone)
      price = call.game.content.Constant("need_consecutive_spirit_stone_for_summon");
  }
  std::optional<std::vector<int>> discounts = PayDiscounted(call, summon, price);
  if (!discounts) return;
  for (int i = 1; i <= results; ++i) GiveResult(call, summon, "gacha" + std::to_string(i));
  call.Reply("count", results);
  call.Reply("discount_level", *discounts);
}

void Spin(Call& call) {
  Player& me = call.Me();
  PlayerRow status = me.One("tbl_round_gacha_status");
  std::vector<PlayerRow> prizes;
  for (const PlayerRow& prize : me.Rows("tbl_round_gacha")) {
    if (!prize.Int("disabled")) prizes.push_back(prize);
  }
  int spins = status.Int("gacha_count");
  if (spins >= kSpinsADay || prizes.empty()) return call.Refuse(Refusal::kNotAvailable);
  std::string price = "need_spirit_stone_for_round_gacha_" + std::to_string(spins + 1);
  if (!Pay(call, {.spiritStones = call.game.content.Constant(price)})) return;

  PlayerRow prize = call.game.random.OneOf(prizes);
  Give(call.game, me,
       {static_cast<AssetType>(prize.Int("type")), prize.Int("idx"), prize.Int("grade"),
        prize.Int("quantity")},
       "round_gacha");
  prize.Set("disabled", 1, "round_gacha");
  status.Set("gacha_count", spins + 1, "round_gacha");
}

void RenewRoulette(Call& call) {
  if (call.Me().One("tbl_round_gacha_status").Int("gacha_count") > 0)
    return call.Refuse(Refusal::kNotAvailable);
  if (Pay(call, {.gold = call.game.content.Constant("need_gold_for_round_gacha_reset")})) {
    FillRoulette(call.game, call.Me());
  }
}

constexpr Route kRoutes[] = {
    {"/api/spirit_stone_gacha.php", [](Call& call) { SummonOne(call, kCardBySpiritStone); }},
    {"/api/medal_gacha.php", [](Call& call) { SummonOne(call, kCardByMedal); }},
    {"/api/summon_point_gacha.php", [](Call& call) { SummonOne(call, kCardByPoint); }},
    {"/api/ms_gacha_ss.php", [](Call& call) { SummonOne(call, kStoneBySpiritStone); }},
    {"/api/ms_gacha_piece.php", [](Call& call) { SummonOne(call, kStoneByPiece); }},
    {"/api/ms_gacha_gold.php", [](Call& call) { SummonOne(call, kStoneByGold); }},
    {"/api/ms_gacha_summon_point.php", [](Call& call) { SummonOne(call, kStoneByPoint); }},
    {"/api/gacha2.php", SummonMany},
    {"/api/round_gacha.php", Spin},
    {"/api/round_gacha_refresh.php", RenewRoulette},
};

}  // namespace

std::span<const Route> SummonRoutes() {
  return kRoutes;
}

}  // namespace loopback
