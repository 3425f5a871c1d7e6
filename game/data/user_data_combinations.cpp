/*
 * Decides which card combinations the player has achieved, which of them sit in unlocked slots,
 * and how much attack those add. Static rows of "card_combination" are read once into
 * combinations_.all, and live rows of "tbl_card_combination" then update the achieved, confirmed
 * and rank flags there. Slots name a combination by its live row's "no", which loading turns into
 * the static number used everywhere else here. Active combinations come from those loaded slots,
 * so slots must be loaded before the effect is computed. Effect interprets a combination's type
 * string for the deck-wide and the single-card calculation alike.
 */
#include <algorithm>

#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

// A combination's effect, as its row in table "card_combination" describes it.
struct Effect {
  // The type is read once here, while GetSub goes back to the database on each call. That makes it
  // cheap to build an Effect just to compare its type.
  explicit Effect(int no)
      : no(no), type(ClientDb::GetDBAttribute("card_combination", no, "type").ToString()) {}

  // n becomes part of the column name, so GetSub(2) reads "type_sub_data_2". What the number means
  // depends on the type: a bonus for one, a least grade for another.
  int GetSub(int n) const {
    return ClientDb::GetDBAttribute("card_combination", no, "type_sub_data_" + std::to_string(n)).ToInt();
  }
  // Whether it is "fire_attack_power_up" and the like, for this element.
  bool IsFor(CardType element, const char* suffix) const {
    // An element other than fire, water or light takes the name "none", so its bonuses need types
    // that begin with "none".
    const char* name = element == CardType::kFire    ? "fire"
                       : element == CardType::kWater ? "water"
                       : element == CardType::kLight ? "light"
                                                     : "none";
    // The whole string must match. "fire_attack_power_up_by_possession" therefore fails for
    // kAttackUp, and a possession bonus is not also counted as a flat one.
    return type == std::string(name) + suffix;
  }

  int no;
  std::string type;
};

constexpr const char* kAttackUp = "_attack_power_up";
constexpr const char* kAttackUpByPossession = "_attack_power_up_by_possession";

// False until today's cards are loaded, so effects computed earlier lack that bonus and have to be
// computed again to gain it.
bool IsTodayCard(int cardNo) {
  return LobbyContext::IsLoadedTodayCard() && LobbyContext::IsTodayCard(ClientDb::ToId("card", cardNo));
}

// Fills only the static part. The achieved, confirmed and rankUnlocked flags come from the live
// rows in UpdateCardCombinationDataList.
CardCombinationData ReadCombination(const DBRow& row) {
  const auto readText = [&](const char* field) { return row[field].ToString(); };
  const auto readInt = [&](const std::string& field) { return row[field.c_str()].ToInt(); };
  CardCombinationData data;
  data.id = row.GetId();
  data.no = row.GetNo();
  data.sortIndex = readInt("sort_index");
  data.spiritStone = readInt("spirit_stone");
  data.rank = readInt("rank");
  data.iconImage = readText("icon_image_res");
  data.titleCaptionId = readText("title_capt_id");
  data.descCaptionId = readText("desc_capt_id");
  // Columns count from 1 and the array from 0: i = 0 reads "card_1_no", "card_1_grade" and
  // "card_1_level".
  for (size_t i = 0; i < data.cards.size(); ++i) {
    const std::string card = "card_" + std::to_string(i + 1);
    data.cards[i] = {readInt(card + "_no"), readInt(card + "_grade"), readInt(card + "_level")};
  }
  return data;
}

}  // namespace

// -- The list

void UserData::MakeCardCombinationDataList() {
  // Also forgets which achievements were requested, so they can be asked for again after a
  // rebuild.
  ClearCombinationDataList();
  for (const DBRow& row : ClientDb::GetRows("card_combination")) {
    if (!LobbyContext::IsDisableCardCombination(row.GetNo())) {
      combinations_.all.push_back(ReadCombination(row));
    }
  }
  // The pointers are taken only after the last push_back, because growing the container could move
  // its elements and leave earlier pointers dangling. Code that adds to combinations_.all later
  // has to rebuild this list too.
  for (const CardCombinationData& combination : combinations_.all) combinations_.list.push_back(&combination);
}

void UserData::ClearCombinationDataList() {
  // The pointers go before the objects they point to. Pointers handed out earlier by
  // FindCombinationData or the list getters end here as well.
  combinations_.list.clear();
  combinations_.all.clear();
  combinations_.requested.clear();
}

// Copies flags from changed rows only. The list must therefore exist while the rows are still
// dirty, or their flags won't reach it.
void UserData::UpdateCardCombinationDataList() {
  for (const auto& [key, row] : Rows("tbl_card_combination")) {
    if (!row.IsDirty()) continue;
    const int no = row.GetInt("idx");
    auto combination = std::find_if(combinations_.all.begin(), combinations_.all.end(),
                                    [&](const CardCombinationData& other) { return other.no == no; });
    // A combination that LobbyContext disabled was left out of the list, yet it may still have a
    // live row.
    if (combination == combinations_.all.end()) continue;
    combination->achieved = row.GetBool("achieved");
    combination->confirmed = row.GetBool("confirmed");
    combination->rankUnlocked = row.GetBool("rank_unlocked");
    if (combination->achieved != combination->confirmed) PostUiCommand(UiCommandType::kCardNewMarksChanged);
  }
}

// Refreshes the flags first, so that a combination achieved in the latest reply is not requested
// again.
void UserData::CheckAchieveCardCombination() {
  UpdateCardCombinationDataList();
  for (const CardCombinationData* combination : combinations_.list) {
    if (combination->achieved || combinations_.requested.contains(combination->no)) continue;
    // Either an explicit unlock or a sufficient rank opens a combination. With a required rank of
    // 20, a player of rank 12 passes only if rankUnlocked is set.
    const bool open =
        combination->rankUnlocked || LobbyContext::GetMyUserData()->GetRank() >= combination->rank;
    // All three card conditions must hold; they are numbered from 1, like the card columns.
    if (!open || !Util::SatisfyCardCondition(combination->id, 1) ||
        !Util::SatisfyCardCondition(combination->id, 2) || !Util::SatisfyCardCondition(combination->id, 3)) {
      continue;
    }
    // Once a login: the answer may take several replies, and a refused request would be refused again.
    combinations_.requested.insert(combination->no);
    ServerCommunicator::Get()->RequestAchieveCardCombination(combination->no);
  }
}

// Returns the list in whatever order the last sort left it, or in table order if none has run
// since it was built.
const std::vector<const CardCombinationData*>& UserData::GetCurrentCardCombinationDataList() const {
  return combinations_.list;
}

const std::vector<const CardCombinationData*>& UserData::GetCardCombinationDataList(
    CombinationSortingType order) {
  // Sorting by enable is the fallback for an order other than the two tested below.
  auto compare = CardCombinationData::sort_by_enable_;
  if (order == CombinationSortingType::kByHighRank) compare = CardCombinationData::sort_by_high_rank_;
  if (order == CombinationSortingType::kByLowRank) compare = CardCombinationData::sort_by_low_rank_;
  // Sorts the shared list in place, so references returned earlier see the new order too. Only
  // pointers move; the data in combinations_.all stays where it is. Entries that compare equal may
  // change places.
  std::sort(combinations_.list.begin(), combinations_.list.end(), compare);
  return combinations_.list;
}

const CardCombinationData* UserData::FindCombinationData(int no) const {
  for (const CardCombinationData* combination : combinations_.list) {
    if (combination->no == no) return combination;
  }
  return nullptr;
}

// Callers choose the key: "idx" for the static combination number, "no" for the number that slots
// store. Null means that either the table or the row is absent.
const UserData::Record* UserData::FindCombinationRow(const char* field, int value) const {
  const Table* combinations = GetTable("tbl_card_combination");
  return combinations ? combinations->FindRecord(field, value) : nullptr;
}

// Reads the live table and not the list, so it needs no prior update of the list. A combination
// without a row counts as not achieved.
bool UserData::IsEanbleCardCombination(int no) const {
  const Record* row = FindCombinationRow("idx", no);
  return row && row->GetBool("achieved");
}

bool UserData::IsUnlockRankCombination(int no) const {
  const Record* row = FindCombinationRow("idx", no);
  return row && row->GetBool("rank_unlocked");
}

// Turns a static number into the live row's "no", the reverse of what findCombination does when
// slots load. Gives 0 without a row, the value that slots use for empty.
int UserData::GetCombinationSvNo(int no) const {
  const Record* row = FindCombinationRow("idx", no);
  return row ? row->GetInt("no") : 0;
}

bool UserData::HasNewCombination() const {
  const auto& rows = Rows("tbl_card_combination");
  return std::any_of(rows.begin(), rows.end(), [](const auto& row) {
    return row.second.GetBool("achieved") != row.second.GetBool("confirmed");
  });
}

// Sums over achieved combinations whether or not they sit in a slot, unlike the attack effects,
// which count active ones only. Two achieved ones of this type with 5 and 10 in their first sub
// data give 15.
int UserData::GetAchievedCombinationSum(const char* type) const {
  int sum = 0;
  for (const CardCombinationData* combination : combinations_.list) {
    if (!combination->achieved) continue;
    const Effect effect(combination->no);
    if (effect.type == type) sum += effect.GetSub(1);
  }
  return sum;
}

// -- The slots

void UserData::LoadSpiritCombinationSlotData() {
  combinations_.slots.clear();
  const auto findCombination = [&](const char* field) {
    // 0 means an empty slot and skips the lookup. A number without a live row also ends as 0, so
    // later code has a single value to test for.
    const int no = SingleInt("tbl_card_combination_slot", field);
    const Record* row = no == 0 ? nullptr : FindCombinationRow("no", no);
    return row ? row->GetInt("idx") : 0;
  };
  // Slot 1 has no unlock field of its own: it is open as soon as the player has a rank above 0.
  const bool hasRank = LobbyContext::GetMyUserData()->GetRank() > 0;
  combinations_.slots[1] = {hasRank, findCombination("slot1_comb_no")};
  combinations_.slots[2] = {SingleBool("tbl_card_combination_slot", "slot2_unlocked"),
                            findCombination("slot2_comb_no")};
  combinations_.slots[3] = {SingleBool("tbl_card_combination_slot", "slot3_unlocked"),
                            findCombination("slot3_comb_no")};
}

void UserData::UpdateCardCombinationSlotList() {
  const auto isAnyDirty = [&](std::initializer_list<const char*> fields) {
    return std::any_of(fields.begin(), fields.end(),
                       [&](const char* field) { return IsSingleDirty("tbl_card_combination_slot", field); });
  };
  LoadSpiritCombinationSlotData();
  // A changed combination takes precedence: if a slot was unlocked in the same reply, only the
  // first two commands are posted.
  if (isAnyDirty({"slot1_comb_no", "slot2_comb_no", "slot3_comb_no", "slot4_comb_no"})) {
    PostUiCommand(UiCommandType::kEmblemSlotsChanged);
    PostUiCommand(UiCommandType::kRefreshHomeEmblemButton);
  } else if (isAnyDirty({"slot2_unlocked", "slot3_unlocked", "slot4_unlocked"})) {
    PostUiCommand(UiCommandType::kEmblemSlotUnlocked);
  }
  // Must follow the slot loading above, since the effect is built from the slots just read.
  UpdateCombinationEffectData();
}

const std::map<int, SpiritCombinationSlotData>& UserData::GetSpiritCombinationSlotDataList() const {
  return combinations_.slots;
}

std::vector<int> UserData::GetActiveCombinations() const {
  std::vector<int> active;
  for (const auto& [number, slot] : combinations_.slots) {
    // A locked slot contributes nothing even if it names a combination. The map's order makes the
    // result run from slot 1 upwards.
    if (slot.unlocked && slot.combinationNo != 0) active.push_back(slot.combinationNo);
  }
  return active;
}

// -- The effects

void UserData::UpdateCombinationEffectData() {
  // Uses the current deck, so a change of deck calls for another run just as a change of slots
  // does.
  GetCardCombinationEffectDataByCardSlotDat(combinations_.effect, cards_.deck);
}

void UserData::GetCardCombinationEffectDataByCardSlotDat(CardCombinationEffectData& effect,
                                                         const CardSlotData& deck) const {
  // Everything below adds to the points, so without this reset repeated calls would pile bonuses
  // up.
  effect.ResetAttackPoint();
  const auto addToAll = [&](int points) {
    for (int& attack : effect.attackPoints) attack += points;
  };
  for (int no : GetActiveCombinations()) {
    const Effect combination(no);
    for (size_t slot = 0; slot < deck.cardNos.size(); ++slot) {
      // The element belongs to the deck position, not to the card found there.
      if (combination.IsFor(kDeckElements[slot], kAttackUp))
        effect.attackPoints[slot] += combination.GetSub(1);
      if (combination.IsFor(kDeckElements[slot], kAttackUpByPossession)) {
        effect.attackPoints[slot] += Util::GetPossessionBonus(no, FindCardData(deck.cardNos[slot]));
      }
    }
    if (combination.type == "attack_power_up_by_grade") {
      // The weakest card decides for the whole deck. With a required grade of 3, grades 3, 4 and 5
      // earn the bonus for all positions; a single 2 loses it for all.
      const int lowest = *std::min_element(deck.grades.begin(), deck.grades.end());
      if (lowest >= combination.GetSub(1)) addToAll(combination.GetSub(2));
    }
    if (combination.type == "today_card_power_up") {
      const auto today = std::count_if(deck.cardNos.begin(), deck.cardNos.end(), IsTodayCard);
      for (size_t slot = 0; slot < deck.cardNos.size(); ++slot) {
        if (IsTodayCard(deck.cardNos[slot])) {
          // The number of today's cards in the deck picks the column. With two of them, each of
          // the two gets "type_sub_data_2" and the other positions get nothing. The count is at
          // least 1 here, since this card is included.
          effect.attackPoints[slot] += combination.GetSub(static_cast<int>(today));
        }
      }
    }
    if (combination.type == "attack_power_up_by_cost") {
      const int cost = GetDeckCost(deck);
      // Pays only when the deck's cost exactly equals the original total; one point below or above
      // gives nothing.
      if (cost == GetOriginalTotalCost()) addToAll(Util::GetCostBonus(no, cost));
    }
  }
}

// Judges one card without a deck: the grade rule looks at this card alone, today's bonus is that
// of a single card, and the cost bonus is left out because it needs a whole deck.
int UserData::GetCardCombinationEffectAttackPoint(CardType element, int cardNo, CardGrade grade) const {
  int points = 0;
  for (int no : GetActiveCombinations()) {
    const Effect combination(no);
    if (combination.IsFor(element, kAttackUp)) points += combination.GetSub(1);
    if (combination.IsFor(element, kAttackUpByPossession)) {
      points += Util::GetPossessionBonus(no, FindCardData(cardNo));
    }
    if (combination.type == "attack_power_up_by_grade" && grade >= combination.GetSub(1)) {
      points += combination.GetSub(2);
    }
    // The player must own the card, a condition that the deck calculation does not test.
    if (combination.type == "today_card_power_up" && FindCardData(cardNo) && IsTodayCard(cardNo)) {
      points += combination.GetSub(1);
    }
  }
  return points;
}

bool UserData::IsCardCombinationEffectUnlimitedCost() const {
  const std::vector<int> active = GetActiveCombinations();
  return std::any_of(active.begin(), active.end(),
                     [](int no) { return Effect(no).type == "unlimited_cost"; });
}

int UserData::GetLevelUpByCost(int cost) const {
  for (int no : GetActiveCombinations()) {
    // The first active combination of this type, in slot order, settles the answer; bonuses are
    // not summed.
    if (Effect(no).type == "attack_power_up_by_cost") return Util::GetCostBonus(no, cost);
  }
  return 0;
}
