// The collection: deck, promotion, emblems, the pools of the random deck, characters.

#include "server/rules/cards.h"

#include <string>

#include "server/catalogue.h"
#include "server/json.h"
#include "server/rules/goods.h"

namespace loopback {
namespace {

// Handles the requests that change a player's collection: the deck of three cards, promotions,
// card combinations, the pools of random cards and the characters. Handlers read their parameters
// from the call, look up rows in the player's tables, then refuse or write the new state into
// those rows. Conditions and prices come from the content tables, and where a price is due, Pay
// has to succeed before anything is given or unlocked. The route table at the end ties the paths
// to the handlers, and CardRoutes hands it out.
constexpr int kLastPromotion = 5;  // from grade 5 to 6 is called awakening and costs three copies
constexpr int kAwakeningCopies = 3;

// The player's card that a parameter names, or a refusal
PlayerRow FindCard(Call& call, const std::string& parameter) {
  PlayerRow card = call.Me().Find("tbl_card", call.Int(parameter));
  // The refusal is made here, so a caller that gets the empty row back only has to return.
  if (!card) call.Refuse(Refusal::kNotOwned);
  return card;
}

void UpdateCardSlot(Call& call) {
  PlayerRow deck = call.Me().One("tbl_card_slot");
  // Each prefix serves for both the parameters and the columns: "slot1_card_" gives slot1_card_no
  // and slot1_card_grade.
  for (std::string slot : {"slot1_card_", "slot2_card_", "slot3_card_"}) {
    PlayerRow card = FindCard(call, slot + "no");
    if (!card) return;
    int grade = call.Int(slot + "grade");
    // The range comes first because GradeField turns the grade into a column name. Copies are
    // counted per grade, so a card held only at grade 4 can't be put in at grade 3.
    if (grade < 1 || grade > kMaxCardGrade || card.Int(GradeField(grade)) < 1)
      return call.Refuse(Refusal::kNotOwned);
    // The deck stores the key of the player's own row, not the card's number in the content;
    // RaiseInDeck compares with the same key.
    deck.Set(slot + "no", card.Key());
    deck.Set(slot + "grade", grade);
  }
}

// Whoever promotes the last copy of a grade takes the next one into the deck.
void RaiseInDeck(Player& player, int card, int grade) {
  PlayerRow deck = player.One("tbl_card_slot");
  for (std::string slot : {"slot1_card_", "slot2_card_", "slot3_card_"}) {
    // Card and grade must both match: if grade 3 was promoted, a slot with that card at grade 3
    // goes to 4, while one with it at grade 2 stays.
    if (deck.Int(slot + "no") == card && deck.Int(slot + "grade") == grade)
      deck.Set(slot + "grade", grade + 1);
  }
}

// Trades several copies of one grade for a single copy of the next. The card's content row names
// its promotion row, which holds the number of copies and the gold. Copies are checked before Pay,
// so no gold goes into a promotion that can't happen.
void PromoteCard(Call& call) {
  PlayerRow card = FindCard(call, "card_no");
  int grade = call.Int("card_grade");
  if (!card) return;
  if (grade < 1 || grade > kLastPromotion) return call.Refuse(Refusal::kNotAvailable);

  const Content& content = call.game.content;
  // For grade 2 this is "to_grade_3", which leads to the fields to_grade_3_need_count and
  // to_grade_3_gold.
  std::string next = "to_grade_" + std::to_string(grade + 1);
  const ContentRow& promotion =
      content.Get("card_promotion")
          .Find(content.Get("card").Find(card.Int("idx")).Text("promotion_condi_id"));
  // A step without a count in the table costs as many copies as an awakening.
  int copies = promotion.Int(next + "_need_count", kAwakeningCopies);
  if (card.Int(GradeField(grade)) < copies) return call.Refuse(Refusal::kNotEnoughCopies);
  if (!Pay(call, {.gold = promotion.Int(next + "_gold")})) return;
  TakeCard(call.game, card, grade, copies);
  GiveCard(call.game, call.Me(), card.Int("idx"), grade + 1);
  // The count is read again after the copies are taken. If one is left, the deck can keep it; if
  // none is, the slot would name a grade the player no longer holds.
  if (card.Int(GradeField(grade)) == 0) RaiseInDeck(call.Me(), card.Key(), grade);
}

// [{"card_no":12,"cnt":2}, ...]: three copies of grade 5 for one card of grade 6
void PromoteCardRandom(Call& call) {
  rapidjson::Document list;
  if (!ParseJson(call.Text("card_list"), list) || !list.IsArray()) return call.Refuse(Refusal::kNotOwned);
  int copies = 0;
  for (const rapidjson::Value& entry : list.GetArray()) {
    // Presence and type are checked first, since rapidjson asserts on a missing member and on
    // GetInt for a value that isn't an int.
    if (!entry.IsObject() || !entry.HasMember("card_no") || !entry["card_no"].IsInt() ||
        !entry.HasMember("cnt") || !entry["cnt"].IsInt()) {
      return call.Refuse(Refusal::kNotOwned);
    }
    PlayerRow card = call.Me().Find("tbl_card", entry["card_no"].GetInt());
    int count = entry["cnt"].GetInt();
    if (!card || count < 1 || card.Int(GradeField(5)) < count) return call.Refuse(Refusal::kNotEnoughCopies);
    TakeCard(call.game, card, 5, count);
    copies += count;
  }
  // The sum over all entries must be exactly three: 2 and 1 will do, 2 and 2 won't.
  if (copies != kAwakeningCopies) return call.Refuse(Refusal::kNotEnoughCopies);
  // The new card is drawn from all drawable cards, whichever ones were given up for it.
  GiveCard(call.game, call.Me(), call.game.random.OneOf(DrawableCards(call.game.content)), kMaxCardGrade, 1,
           "promote_card");
}

// Number 0 means all cards.
template <typename Confirm>
void ConfirmCards(Call& call, const Confirm& confirm) {
  if (call.Int("card_no") == 0) {
    for (PlayerRow card : call.Me().Rows("tbl_card")) confirm(card);
  } else if (PlayerRow card = FindCard(call, "card_no")) {
    confirm(card);
  }
}

void ConfirmPromotionEnable(Call& call) {
  ConfirmCards(call, [](PlayerRow card) { card.Set("promotion_enable_bits", 0); });
}

void ConfirmAcquireNew(Call& call) {
  ConfirmCards(call, [](PlayerRow card) {
    // Confirming copies the bits instead of clearing them. Both fields are equal afterwards, so a
    // bit that is set later shows up as a difference again.
    card.Set("acquire_new_bits_confirm", card.Int("acquire_new_bits_change"));
  });
}

PlayerRow FindOrAddCombination(Player& player, int idx) {
  // Looked up by the number in the content, so a player has one row per combination. The row may
  // exist before the combination is achieved, for instance when only its rank was unlocked.
  PlayerRow combination = player.FindWhere("tbl_card_combination", "idx", idx);
  return combination ? combination : player.AddRow("tbl_card_combination", {{"idx", idx}});
}

void AchieveCombination(Call& call) {
  const ContentRow& row = call.game.content.Get("card_combination").Find(call.Int("card_comb_idx"));
  // Find returns a reference, so a row numbered 0 is the sign that nothing was found.
  if (row.No() == 0) return call.Refuse(Refusal::kNotAvailable);
  for (int i = 1; i <= 3; ++i) {
    std::string prefix = "card_" + std::to_string(i) + "_";
    // A combination may need fewer than three cards; unused places hold 0.
    if (row.Int(prefix + "no") == 0) continue;
    PlayerRow card = call.Me().FindWhere("tbl_card", "idx", row.Int(prefix + "no"));
    if (!card || HighestGrade(card) < row.Int(prefix + "grade") ||
        card.Int("level") < row.Int(prefix + "level")) {
      return call.Refuse(Refusal::kNotYet);
    }
  }
  PlayerRow combination = FindOrAddCombination(call.Me(), row.No());
  // The rank counts only as long as UnlockCombination hasn't lifted it for this combination.
  if (!combination.Int("rank_unlocked") && call.Me().One("tbl_play_info").Int("rank") < row.Int("rank")) {
    return call.Refuse(Refusal::kNotYet);
  }
  combination.Set("achieved", 1);
}

void ConfirmCombinationNew(Call& call) {
  int no = call.Int("card_comb_no");
  for (PlayerRow combination : call.Me().Rows("tbl_card_combination")) {
    // The number here is the key of the player's row, not the content number that
    // AchieveCombination takes. Copying achieved keeps a combination that isn't achieved yet
    // unconfirmed, so it can still be shown as new later.
    if (no == 0 || combination.Key() == no) combination.Set("confirmed", combination.Int("achieved"));
  }
}

// Spirit stones instead of the rank
void UnlockCombination(Call& call) {
  const ContentRow& row = call.game.content.Get("card_combination").Find(call.Int("card_comb_idx"));
  if (row.No() == 0) return call.Refuse(Refusal::kNotAvailable);
  PlayerRow combination = FindOrAddCombination(call.Me(), row.No());
  // Asking again for an unlocked combination is neither refused nor charged.
  if (combination.Int("rank_unlocked")) return;
  if (Pay(call, {.spiritStones = row.Int("spirit_stone")})) combination.Set("rank_unlocked", 1);
}

void UnlockCombinationSlot(Call& call) {
  const Content& content = call.game.content;
  PlayerRow slots = call.Me().One("tbl_card_combination_slot");
  int slot = call.Int("locked_card_comb_slot_no");
  // Slot 1 is open from the start and has no field of its own, so only 2 to 4 can be bought.
  if (slot < 2 || slot > 4) return call.Refuse(Refusal::kNotAvailable);
  std::string field = "slot" + std::to_string(slot) + "_unlocked";
  if (slots.Int(field)) return;
  Price price;
  if (slot == 2) price.gold = content.Constant("card_combination_slot_2_open_gold");
  if (slot == 3) price.spiritStones = content.Constant("card_combination_slot_3_open_spirit_stone");
  if (slot == 4) price.spiritStones = content.Constant("card_combination_slot_4_open_spirit_stone");
  if (Pay(call, price)) slots.Set(field, 1);
}

void UpdateCombinationSlot(Call& call) {
  PlayerRow slots = call.Me().One("tbl_card_combination_slot");
  for (int slot = 1; slot <= 4; ++slot) {
    std::string prefix = "slot" + std::to_string(slot) + "_";
    int no = call.Int(prefix + "card_comb_no");
    bool isOpen = slot == 1 || slots.Int(prefix + "unlocked");
    bool isOwned = call.Me().Find("tbl_card_combination", no).Int("achieved");
    // Number 0 empties a slot and passes even for a closed one. Any other number needs an open
    // slot and an achieved combination.
    if (no != 0 && (!isOpen || !isOwned)) return call.Refuse(Refusal::kNotOwned);
    slots.Set(prefix + "comb_no", no);
  }
}

// The place in this list is the type stored in tbl_random_card, counted from 1: fire 1, water 2,
// light 3. Another order would give the stored rows another meaning.
constexpr const char* kPools[] = {"fire", "water", "light"};

void AddToPools(Call& call, const std::string& suffix) {
  for (int pool = 1; pool <= 3; ++pool) {
    // The parameter is the pool's name and the suffix, such as "fire_add" or "fire_card".
    for (int card : call.Ints(kPools[pool - 1] + suffix)) {
      bool isThere = false;
      for (const PlayerRow& row : call.Me().Rows("tbl_random_card")) {
        isThere |= row.Int("type") == pool && row.Int("idx") == card;
      }
      bool isOwned = static_cast<bool>(call.Me().FindWhere("tbl_card", "idx", card));
      // Cards that are already in the pool or not owned are passed over without a refusal, so the
      // rest of the list still counts.
      if (!isThere && isOwned) call.Me().AddRow("tbl_random_card", {{"type", pool}, {"idx", card}});
    }
  }
}

void RemoveFromPools(Call& call, const std::string& suffix) {
  for (int pool = 1; pool <= 3; ++pool) {
    for (int card : call.Ints(kPools[pool - 1] + suffix)) {
      for (PlayerRow row : call.Me().Rows("tbl_random_card")) {
        if (row.Int("type") == pool && row.Int("idx") == card) row.Remove();
      }
    }
  }
}

void RandomCardChange(Call& call) {
  // Removing comes first, so a card named in both lists ends up in the pool.
  RemoveFromPools(call, "_remove");
  AddToPools(call, "_add");
}

void RandomCardAdd(Call& call) {
  AddToPools(call, "_card");
}

void RandomCardRemove(Call& call) {
  RemoveFromPools(call, "_card");
}

// Clothes of a pilot whom the player doesn't have yet bring the pilot along, at the price of both.
void BuyCharacter(Call& call) {
  const ContentTable& characters = call.game.content.Get("character");
  const int idx = call.Int("character_idx");
  std::vector<int> bought = {idx};
  // A character without a base is its own pilot, which leaves a single entry in the list.
  const int pilot = characters.Find(idx).Int("base_character_idx", idx);
  if (pilot != idx) bought.push_back(pilot);

  Price price;
  for (int no : bought) {
    const ContentRow& row = characters.Find(no);
    // This comes before the check for ownership, so a pilot the player already has must be on sale
    // too.
    if (row.No() == 0 || !row.Flag("on_sale", true)) return call.Refuse(Refusal::kNotAvailable);
    // What the player owns adds nothing to the price: with the pilot there, only the clothes are
    // paid for.
    if (call.Me().FindWhere("tbl_character", "idx", no)) continue;
    price += PriceOf(row);
  }
  if (call.Me().FindWhere("tbl_character", "idx", idx) || !Pay(call, price)) return;
  for (int no : bought) Give(call.game, call.Me(), {AssetType::kCharacter, no});
}

void SelectCharacter(Call& call) {
  PlayerRow character = call.Me().Find("tbl_character", call.Int("character_no"));
  if (!character) return call.Refuse(Refusal::kNotOwned);
  call.Me().One("tbl_play_info").Set("character_no", character.Key());
}

constexpr Route kRoutes[] = {
    {"/api/update_card_slot.php", UpdateCardSlot},
    {"/api/promote_card.php", PromoteCard},
    {"/api/promote_card_random.php", PromoteCardRandom},
    {"/api/confirm_card_promotion_enable.php", ConfirmPromotionEnable},
    {"/api/confirm_card_acquire_new.php", ConfirmAcquireNew},
    {"/api/achieve_card_combination.php", AchieveCombination},
    {"/api/confirm_card_combination_new.php", ConfirmCombinationNew},
    {"/api/unlock_card_combination.php", UnlockCombination},
    {"/api/unlock_card_combination_slot.php", UnlockCombinationSlot},
    {"/api/update_card_combination_slot.php", UpdateCombinationSlot},
    {"/api/random_card_change.php", RandomCardChange},
    {"/api/random_card_add.php", RandomCardAdd},
    {"/api/random_card_remove.php", RandomCardRemove},
    {"/api/buy_character.php", BuyCharacter},
    {"/api/select_character.php", SelectCharacter},
};

}  // namespace

std::span<const Route> CardRoutes() {
  return kRoutes;
}

}  // namespace loopback
