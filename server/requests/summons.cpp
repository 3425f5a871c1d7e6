// Summons of cards and magic stones, one or many at a time, and today's roulette.

#include <algorithm>
#include <string>
#include <vector>

#include "server/catalogue.h"
#include "server/rules/cards.h"
#include "server/rules/goods.h"
#include "server/rules/magic_stones.h"
#include "server/rules/new_day.h"

namespace loopback {
namespace {

constexpr int kChanceOfDiscount = 15;
constexpr int kSpinsADay = 3;

// One way to summon: what a single summon costs and how good its results are.
struct Summon {
  int kind;  // "type" of a summon of many
  bool isStone;
  int Price::*currency;
  const char* price;
  int defaultPrice;
  std::vector<int> chances;  // percent by grade from 1
};

const std::vector<Summon>& Summons() {
  static const std::vector<Summon> kSummons = {
      {1, false, &Price::spiritStones, "need_spirit_stone_for_summon", 20, {0, 0, 70, 25, 5}},
      {2, false, &Price::medals, "need_medal_for_summon", 10, {0, 70, 27, 3}},
      {4, false, &Price::summonPoints, "need_point_for_summon", 100, {65, 32, 3}},
      {13, false, &Price::premiumTickets, "need_premium_ticket_for_summon", 1, {0, 0, 70, 25, 5}},
      {9, true, &Price::spiritStones, "need_spirit_stone_for_ms_summon", 20, {0, 70, 25, 5}},
      {10, true, &Price::pieces, "need_piece_for_ms_summon", 100, {0, 80, 17, 3}},
      {11, true, &Price::gold, "need_gold_for_ms_summon", 5000, {97, 3}},
      {12, true, &Price::summonPoints, "need_point_for_ms_summon", 100, {90, 10}},
      {14, true, &Price::scrolls, "need_scroll_for_ms_summon", 1, {0, 70, 25, 5}},
  };
  return kSummons;
}

const Summon* FindSummon(int kind) {
  for (const Summon& summon : Summons()) {
    if (summon.kind == kind) return &summon;
  }
  return nullptr;
}

int DrawGrade(Random& random, const std::vector<int>& chances) {
  int drawn = random.Below(100);
  for (size_t i = 0; i < chances.size(); ++i) {
    drawn -= chances[i];
    if (drawn < 0) return static_cast<int>(i) + 1;
  }
  return static_cast<int>(chances.size());
}

void GiveResult(Call& call, const Summon& summon, const std::string& operation) {
  int grade = DrawGrade(call.game.random, summon.chances);
  if (summon.isStone) {
    GiveMagicStone(call.game, call.Me(), 0, grade, operation);
  } else {
    int card = call.game.random.OneOf(DrawableCards(call.game.content));
    GiveCard(call.game, call.Me(), card, grade, 1, operation);
  }
}

int UnitPrice(Call& call, const Summon& summon) {
  return std::max(0, call.game.content.Constant(summon.price, summon.defaultPrice));
}

// Tickets are used before spirit stones.
const Summon& PreferTicket(Call& call, const Summon& summon) {
  if (summon.currency != &Price::spiritStones) return summon;
  const Summon& ticket = *FindSummon(summon.isStone ? 14 : 13);
  int owned = summon.isStone ? call.Me().One("tbl_magicstone_conf").Int("scroll")
                             : call.Me().One("tbl_balance").Int("premium_ticket");
  return owned >= UnitPrice(call, ticket) ? ticket : summon;
}

int DiscountLevel(Call& call) {
  PlayerRow discount = call.Me().One("tbl_gacha_discount");
  return call.game.clock.Now() < discount.Int("end_time") ? discount.Int("level") : 0;
}

// Spirit-stone summons are cheaper for a while after a lucky one. The game names the discount that it has
// shown.
bool PayDiscounted(Call& call, const Summon& summon, int price) {
  int level = summon.currency == &Price::spiritStones ? DiscountLevel(call) : 0;
  if (call.Int("expected_discount_level", level) != level && summon.currency == &Price::spiritStones) {
    call.Refuse(Refusal::kNotAvailable);
    return false;
  }
  if (level > 0) {
    std::string effect = "gacha_discount_level_" + std::to_string(level) + "_effect";
    price = std::max(0, price - call.game.content.Constant(effect, 5 * level));
  }
  Price total;
  total.*summon.currency = price;
  if (!Pay(call, total)) return false;

  if (summon.currency == &Price::spiritStones) {
    PlayerRow discount = call.Me().One("tbl_gacha_discount");
    bool isLucky = level < 2 && call.game.random.Percent(kChanceOfDiscount);
    discount.Set("level", isLucky ? level + 1 : 0);
    discount.Set(
        "end_time",
        isLucky ? call.game.clock.Now() + call.game.content.Constant("gacha_discount_duration", 600) : 0);
  }
  return true;
}

void SummonOne(Call& call, int kind) {
  const Summon& summon = PreferTicket(call, *FindSummon(kind));
  if (summon.isStone && FreeStoneSlots(call.game, call.Me()) < 1) return call.Refuse(Refusal::kInventoryFull);
  if (PayDiscounted(call, summon, UnitPrice(call, summon))) GiveResult(call, summon, "");
}

void SummonMany(Call& call) {
  const Summon* named = FindSummon(call.Int("type"));
  int count = call.Int("count");
  if (!named || count < 1 || count > 10) return call.Refuse(Refusal::kNotAvailable);
  // A box about tickets for stones asks in the name of spirit stones.
  const Summon& summon = named->isStone ? PreferTicket(call, *named) : *named;
  if (summon.isStone && FreeStoneSlots(call.game, call.Me()) < count)
    return call.Refuse(Refusal::kInventoryFull);

  int price = UnitPrice(call, summon) * count;
  int results = count;
  if (summon.kind == 1 && count == 10) {
    price = call.game.content.Constant("need_consecutive_spirit_stone_for_summon", price);
    results += 2;
  }
  if (!PayDiscounted(call, summon, price)) return;
  for (int i = 1; i <= results; ++i) GiveResult(call, summon, "gacha" + std::to_string(i));
  call.Reply("count", results);
  call.Reply("discount_level", std::vector<int>());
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
  if (!Pay(call, {.spiritStones = call.game.content.Constant(price, 10 * (spins + 1))})) return;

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
  if (Pay(call, {.gold = call.game.content.Constant("need_gold_for_round_gacha_reset", 1000)})) {
    FillRoulette(call.game, call.Me());
  }
}

constexpr Route kRoutes[] = {
    {"/api/spirit_stone_gacha.php", [](Call& call) { SummonOne(call, 1); }},
    {"/api/medal_gacha.php", [](Call& call) { SummonOne(call, 2); }},
    {"/api/summon_point_gacha.php", [](Call& call) { SummonOne(call, 4); }},
    {"/api/ms_gacha_ss.php", [](Call& call) { SummonOne(call, 9); }},
    {"/api/ms_gacha_piece.php", [](Call& call) { SummonOne(call, 10); }},
    {"/api/ms_gacha_gold.php", [](Call& call) { SummonOne(call, 11); }},
    {"/api/ms_gacha_summon_point.php", [](Call& call) { SummonOne(call, 12); }},
    {"/api/gacha2.php", SummonMany},
    {"/api/round_gacha.php", Spin},
    {"/api/round_gacha_refresh.php", RenewRoulette},
};

}  // namespace

std::span<const Route> SummonRoutes() {
  return kRoutes;
}

}  // namespace loopback
