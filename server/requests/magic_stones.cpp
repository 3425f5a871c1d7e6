// Magic stones: socketing, selling, wishing, combining.

#include "server/rules/magic_stones.h"

#include <algorithm>
#include <string>

#include "server/catalogue.h"
#include "server/rules/formulas.h"
#include "server/rules/goods.h"

namespace loopback {
namespace {

// Handles the magic stones: socketing, dissolving, marking, combining and a larger inventory. The
// tie between stone and card is kept on both sides, as attached on the stone and magicstone_no on
// the card, and Attach and TakeOut change the two together. Stones that sit in a card can be
// neither dissolved nor combined. FindStone makes the refusal itself when the stone isn't the
// player's.
PlayerRow FindStone(Call& call, const std::string& parameter) {
  PlayerRow stone = call.Me().Find("tbl_magicstone", call.Int(parameter));
  if (!stone) call.Refuse(Refusal::kNotOwned);
  return stone;
}

// Taking a stone out of a card costs gold, also when another one takes its place.
bool TakeOut(Call& call, PlayerRow card) {
  PlayerRow stone = call.Me().Find("tbl_magicstone", card.Int("magicstone_no"));
  // A card without a stone counts as done and costs nothing, so Attach can call this for any card.
  if (!stone) return true;
  const ContentRow& common = call.game.content.Get("magic_stone_common").Find(stone.Int("grade"));
  // Paying comes before the changes, so without the gold the old stone stays where it is.
  if (!Pay(call, {.gold = common.Int("division_price")})) return false;
  stone.Set("attached", 0);
  card.Set("magicstone_no", 0);
  return true;
}

void Attach(Call& call) {
  PlayerRow card = call.Me().Find("tbl_card", call.Int("card_no"));
  PlayerRow stone = FindStone(call, "magicstone_no");
  if (!card || !stone) return call.Refuse(Refusal::kNotOwned);
  // A card takes stones of its own kind, each in one card at a time.
  if (stone.Int("attached") || stone.Int("idx") != card.Int("idx"))
    return call.Refuse(Refusal::kNotAvailable);
  // All checks on the new stone are over by now; otherwise gold could be spent on taking out the
  // old one for nothing.
  if (!TakeOut(call, card)) return;
  stone.Set("attached", 1);
  card.Set("magicstone_no", stone.Key());
}

void Detach(Call& call) {
  PlayerRow card = call.Me().Find("tbl_card", call.Int("card_no"));
  // An empty card is refused here because TakeOut would report success for it.
  if (!card || card.Int("magicstone_no") == 0) return call.Refuse(Refusal::kNotOwned);
  TakeOut(call, card);
}

void Dissolve(Call& call) {
  int gold = 0;
  for (int no : call.Ints("magicstone_no")) {
    PlayerRow stone = call.Me().Find("tbl_magicstone", no);
    if (!stone || stone.Int("attached")) return call.Refuse(Refusal::kNotOwned);
    // The price is read while the row still exists. Grades without a price bring 10 gold, so three
    // such stones make 30.
    gold += call.game.content.Get("magic_stone_common").Find(stone.Int("grade")).Int("disjoint_price", 10);
    stone.Remove();
  }
  Give(call.game, call.Me(), {AssetType::kGold, 0, 0, gold});
}

void Mark(Call& call, int mark) {
  if (PlayerRow stone = FindStone(call, "magicstone_no")) stone.Set("mark", mark);
}

void ExpandInventory(Call& call) {
  const Content& content = call.game.content;
  PlayerRow stones = call.Me().One("tbl_magicstone_conf");
  // The field counts the expansions bought, not the places in the inventory.
  if (stones.Int("expand") >= content.Constant("ms_inventory_expansion_limit_count")) {
    return call.Refuse(Refusal::kNotAvailable);
  }
  if (Pay(call, {.gold = content.Constant("ms_inventory_expansion_gold")})) stones.Add("expand", 1);
}

// Two stones of a rank become one of the next.
void Compose(Call& call) {
  PlayerRow stone1 = FindStone(call, "ms_no1");
  PlayerRow stone2 = FindStone(call, "ms_no2");
  // The rank that was sent must fit both stones, which makes them equal in rank. The keys must
  // differ, so a stone can't be combined with itself.
  int rank = call.Int("ms_grade");
  if (!stone1 || !stone2 || stone1.Key() == stone2.Key() || stone1.Int("attached") ||
      stone2.Int("attached") || stone1.Int("grade") != rank || stone2.Int("grade") != rank) {
    return call.Refuse(Refusal::kNotOwned);
  }
  static constexpr const char* kPrices[] = {"ms_composition_b", "ms_composition_a", "ms_composition_s",
                                            "ms_composition_ss"};
  // Rank 1 reads the first price and rank 4 the last; clamping keeps any other rank inside the
  // array.
  if (!Pay(call, {.gold = call.game.content.Constant(kPrices[std::clamp(rank, 1, 4) - 1])})) return;
  // The kinds of both stones are needed here, so this has to come before they are removed.
  int kind = Combine(call, SynthesisType::kMagicStone, stone1.Int("idx"), stone2.Int("idx"));
  stone1.Remove();
  stone2.Remove();
  // Two stones of rank 2 give one of rank 3. At the highest rank the result keeps that rank.
  GiveMagicStone(call.game, call.Me(), kind, std::min(rank + 1, kHighestStoneRank), "new_magicstone");
}

constexpr Route kRoutes[] = {
    {"/api/ms_attach.php", Attach},
    {"/api/ms_detach.php", Detach},
    {"/api/ms_dissolve.php", Dissolve},
    {"/api/ms_mark_add.php", [](Call& call) { Mark(call, 1); }},
    {"/api/ms_mark_remove.php", [](Call& call) { Mark(call, 0); }},
    {"/api/ms_expand_inv.php", ExpandInventory},
    {"/api/ms_composition.php", Compose},
};

}  // namespace

std::span<const Route> MagicStoneRoutes() {
  return kRoutes;
}

}  // namespace loopback
