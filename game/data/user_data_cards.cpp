/*
 * Keeps a cache of the user's cards built from "tbl_card", plus a working copy of the deck that
 * can be edited apart from the server's row. UpdateCardDataMap refreshes the cache from changed
 * rows and rebuilds the index by card number, which the FindCardData lookups use. Many of the
 * other queries read the table rows directly and compare current with previous values to tell what
 * the last reply changed. LoadDeck resolves the deck through the cache, so the cache has to be
 * filled first. The cost methods at the end price a deck and give the limit it may reach.
 */
#include <algorithm>

#include "game/app/util_convert.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

// The copies of grades 1 to 6 in a row of "tbl_card".
constexpr const char* kCountFields[] = {"grade1_cnt", "grade2_cnt", "grade3_cnt",
                                        "grade4_cnt", "grade5_cnt", "grade6_cnt"};

// The deck in a row of "tbl_card_slot".
constexpr const char* kSlotCardFields[] = {"slot1_card_no", "slot2_card_no", "slot3_card_no"};
constexpr const char* kSlotGradeFields[] = {"slot1_card_grade", "slot2_card_grade", "slot3_card_grade"};

void ReadCard(const UserData::Record& row, CardData& card) {
  card.cardNo = row.GetInt("idx");
  card.recordKey = row.GetKey();
  card.id = ClientDb::ToId("card", card.cardNo);
  card.sortIndex = ClientDb::GetDBAttribute("card", card.cardNo, "sort_index").ToInt();
  card.levelCapIncrease = row.GetInt("level_cap_increase");
  card.magicStoneNo = row.GetInt("magicstone_no");
  card.type = Util::ToCardType(ClientDb::GetDBAttribute("card", card.cardNo, "type").ToString());
  card.exp = row.GetInt("exp");
  for (size_t i = 0; i < card.counts.size(); ++i) card.counts[i] = row.GetInt(kCountFields[i]);
}

// The lowest grade of which the reply brought copies, or -1.
CardGrade FindRisenGrade(const UserData::Record& row) {
  for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
    const UserData::Value* count = row.GetValue(kCountFields[grade - 1]);
    // Only a rise counts: if grade 1 falls from 3 to 0 and grade 2 goes from 0 to 1, as when
    // copies are merged, the result is 2.
    if (count->GetPrevInt() < count->GetInt()) return grade;
  }
  return -1;
}

// Grade 1 is the lowest bit, so bits 5 holds grades 1 and 3. The range check comes first to keep
// the shift valid, and makes -1 or 0 plain false.
bool HasBit(int bits, CardGrade grade) {
  return grade >= 1 && grade <= kMaxCardGrade && (bits >> (grade - 1) & 1) != 0;
}

int ToSlot(CardType element) {
  return static_cast<int>(Util::CardTypeToCardSlotType(element));  // -1 for two elements or none
}

}  // namespace

// -- Cards

void UserData::UpdateCardDataMap() {
  bool changed = false;
  for (const auto& [key, row] : Rows("tbl_card")) {
    if (!row.IsDirty()) continue;
    changed = true;
    CardData& card = cards_.owned[key];
    ReadCard(row, card);
    // With several changed rows the last one visited stays here, and its grade is -1 if none of
    // its counts rose.
    synthesis_.data.newCardNo = card.cardNo;
    synthesis_.data.newCardGrade = FindRisenGrade(row);
  }

  // A card that is gone keeps its record, as screens may hold it, but no copies.
  cards_.byNo.clear();
  for (auto& [key, card] : cards_.owned) {
    const Record* row = GetRecord("tbl_card", key);
    if (row && row->IsLive()) {
      // The index points into the owned records, so it is rebuilt whenever they may have changed.
      cards_.byNo.emplace(card.cardNo, &card);
    } else {
      card.counts = {};
    }
  }
  // This second pass adds the cards that are gone. As emplace never replaces an entry, a live
  // record indexed above keeps its number even if an old record shares it.
  for (const auto& [key, card] : cards_.owned) cards_.byNo.emplace(card.cardNo, &card);

  if (changed) CheckBestRecommendSet(false);
  PostUiCommand(UiCommandType::kCardNewMarksChanged);
}

// The card found may be one that is gone, with all counts at zero, so a non-null result does not
// prove that the user still has copies.
const CardData* UserData::FindCardData(int cardNo) const {
  auto found = cards_.byNo.find(cardNo);
  return found == cards_.byNo.end() ? nullptr : found->second;
}

const CardData* UserData::FindCardData(const std::string& cardId) const {
  const CardData* card = FindCardData(ClientDb::ToNo("card", cardId));
  // Comparing the id again rejects an id whose number leads to a different card.
  return card && card->id == cardId ? card : nullptr;
}

std::vector<const CardData*> UserData::GetCardDataList(CardGrade grade) const {
  std::vector<const CardData*> list;
  for (const auto& [key, card] : cards_.owned) {
    // Grade -1 takes every record, including those without copies; a real grade requires at least
    // one copy of it.
    if (grade == -1 || card.GetCardCount(grade) > 0) list.push_back(&card);
  }
  return list;
}

const UserData::Record* UserData::FindCardRow(int cardNo) const {
  const Table* cards = GetTable("tbl_card");
  return cards ? cards->FindRecord("idx", cardNo) : nullptr;
}

bool UserData::IsAcquiredCard(int cardNo, CardGrade grade) const {
  const Record* row = FindCardRow(cardNo);
  return row && HasBit(row->GetInt("acquire_new_bits_change"), grade);
}

bool UserData::IsFirstAcquireCard(int cardNo, CardGrade grade, Modifier modifier) const {
  for (const auto& [key, row] : Rows("tbl_card")) {
    const Value* bits = row.GetValue("acquire_new_bits_change");
    if (row.GetInt("idx") != cardNo || !bits->IsDirty(modifier)) continue;
    // The XOR leaves the bits that differ from the previous value: from 1 to 5 it gives 4, so only
    // grade 3 is reported.
    return HasBit(bits->GetInt() ^ bits->GetPrevInt(), grade);
  }
  return false;
}

bool UserData::HasNewCard() const {
  const auto& rows = Rows("tbl_card");
  return std::any_of(rows.begin(), rows.end(), [](const auto& row) {
    return row.second.GetInt("acquire_new_bits_change") != row.second.GetInt("acquire_new_bits_confirm");
  });
}

void UserData::GetNewCardList(std::vector<NewCardData>& list) const {
  for (const auto& [key, row] : Rows("tbl_card")) {
    const unsigned seen = row.GetInt("acquire_new_bits_confirm");
    // The difference is exactly the unseen bits as long as the confirmed bits are all among the
    // acquired ones: 7 minus 3 leaves 4, which is grade 3.
    const int unseen = static_cast<int>(row.GetInt("acquire_new_bits_change") - seen);
    for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
      if (HasBit(unseen, grade)) list.push_back({row.GetInt("idx"), grade});
    }
  }
}

bool UserData::HasCardCanBePromoted() const {
  const auto& rows = Rows("tbl_card");
  return std::any_of(rows.begin(), rows.end(),
                     [](const auto& row) { return row.second.GetInt("promotion_enable_bits") != 0; });
}

void UserData::GetCardCanBePromotedList(std::vector<NewCardData>& list) const {
  for (const auto& [key, row] : Rows("tbl_card")) {
    // The top grade is left out, as there is no grade above it to promote to.
    for (CardGrade grade = 1; grade < kMaxCardGrade; ++grade) {
      if (HasBit(row.GetInt("promotion_enable_bits"), grade)) list.push_back({row.GetInt("idx"), grade});
    }
  }
}

bool UserData::CanBePromoted(int cardNo) const {
  const Record* row = FindCardRow(cardNo);
  if (!row) return false;
  for (CardGrade grade = 1; grade <= 4; ++grade) {
    // Works from the copies held rather than from "promotion_enable_bits"; enough copies at a
    // single grade suffice.
    if (row->GetInt(kCountFields[grade - 1]) >= Util::GetNeedPromotionResource(cardNo, grade).first)
      return true;
  }
  return false;
}

// Reports the first changed row in which a count rose. If there is none, both arguments keep the
// caller's values.
void UserData::GetPromotedCardData(int& cardNo, CardGrade& grade) const {
  for (const auto& [key, row] : Rows("tbl_card")) {
    if (!row.IsDirty()) continue;
    const CardGrade risen = FindRisenGrade(row);
    if (risen == -1) continue;
    cardNo = row.GetInt("idx");
    grade = risen;
    return;
  }
}

void UserData::GetCardGrade(int cardNo, CardGrade& grade) const {
  const Record* row = FindCardRow(cardNo);
  if (!row) return;
  // Walks down from the top to the highest grade with copies. It stops at 1 without checking that
  // count, so a card with no copies also yields 1; an unknown card leaves the argument untouched.
  grade = kMaxCardGrade;
  while (grade > 1 && row->GetInt(kCountFields[grade - 1]) <= 0) --grade;
}

int UserData::GetCardExp(int cardNo) const {
  int exp = 0;
  for (const auto& [key, row] : Rows("tbl_card")) {
    if (row.GetInt("idx") == cardNo) exp = row.GetInt("exp");
  }
  return exp;
}

int UserData::GetExpByUseCrystal(int cardNo) const {
  for (const auto& [key, row] : Rows("tbl_card")) {
    const Value* exp = row.GetValue("exp");
    // The gain, not the total: exp going from 120 to 200 returns 80. Without a change the result
    // is 0.
    if (row.GetInt("idx") == cardNo && exp->IsDirty()) return exp->GetInt() - exp->GetPrevInt();
  }
  return 0;
}

// Unlike GetExpByUseCrystal, this returns the whole current value and not the change.
int UserData::GetCapIncreaseByUseCrystal(int cardNo) const {
  const Record* row = FindCardRow(cardNo);
  return row ? row->GetInt("level_cap_increase") : 0;
}

// -- The deck

int UserData::GetCardNoFromDeck(CardType element) const {
  const int slot = ToSlot(element);
  // Reads the working copy, so edits not yet in the server's row are seen. -1 means that the
  // element has no slot.
  return slot < 0 ? -1 : cards_.deck.cardNos[slot];
}

CardGrade UserData::GetCardGradeFromDeck(CardType element) const {
  const int slot = ToSlot(element);
  return slot < 0 ? -1 : cards_.deck.grades[slot];
}

void UserData::SetCardNoToDeck(CardType element, int cardNo) {
  const int slot = ToSlot(element);
  // An element without a slot is ignored, since -1 must not be used as an index.
  if (slot >= 0) cards_.deck.cardNos[slot] = cardNo;
}

void UserData::SetCardGradeToDeck(CardType element, CardGrade grade) {
  const int slot = ToSlot(element);
  if (slot >= 0) cards_.deck.grades[slot] = grade;
}

CardSlotData UserData::ReadServerDeck() const {
  CardSlotData deck;
  const Record* row = SingleRow("tbl_card_slot");
  if (!row) return deck;
  for (size_t slot = 0; slot < deck.cardNos.size(); ++slot) {
    // The row's card fields hold record keys, not card numbers, so each is translated through the
    // owned cards. An unknown key leaves the slot's default number, though the grade is still
    // copied.
    auto card = cards_.owned.find(row->GetInt(kSlotCardFields[slot]));
    if (card != cards_.owned.end()) deck.cardNos[slot] = card->second.cardNo;
    deck.grades[slot] = row->GetInt(kSlotGradeFields[slot]);
  }
  return deck;
}

// Replaces the working copy, dropping edits that the server's row does not hold.
void UserData::LoadDeck() {
  cards_.deck = ReadServerDeck();
}

bool UserData::IsDeckDirty() const {
  return cards_.deck != ReadServerDeck();
}

const CardData* UserData::GetCardDataFromDeck(CardType element) const {
  return FindCardData(GetCardNoFromDeck(element));
}

int UserData::ComputeDeckCost(CardType element) const {
  const int cardNo = GetCardNoFromDeck(element);
  const CardGrade grade = GetCardGradeFromDeck(element);
  // An element without a slot yields -1 from both getters and so costs 0.
  return cardNo == -1 || grade == -1 ? 0 : Util::GetCardCost(cardNo, grade);
}

int UserData::GetEquippedCost() const {
  return GetDeckCost(cards_.deck);
}

int UserData::GetDeckCost(const CardSlotData& deck) const {
  int cost = 0;
  for (size_t slot = 0; slot < deck.cardNos.size(); ++slot) {
    // Slots whose number is not in the card index add nothing, which covers empty ones.
    if (FindCardData(deck.cardNos[slot])) {
      cost += Util::GetCardCostByGrade(deck.cardNos[slot], deck.grades[slot]);
    }
  }
  return cost;
}

// -- What a deck may cost

int UserData::GetUserCost() const {
  return ClientDb::GetDBAttribute("player_rank", GetRank(), "cost").ToInt();
}

// Stores the sum for GetOriginalTotalCost, which does not recompute it; call this again after the
// achieved combinations change.
void UserData::UpdateCostUpQuantity() {
  combinations_.effect.costUp = GetAchievedCombinationSum("cost_up");
}

int UserData::GetOriginalTotalCost() const {
  return GetUserCost() + combinations_.effect.costUp;
}

int UserData::GetTotalCost() const {
  if (!IsCardCombinationEffectUnlimitedCost()) return GetOriginalTotalCost();
  // Zero marks the limit as not yet computed, so the table is normally scanned only once.
  if (cards_.unlimitedCost == 0) {
    int highest = 0;
    for (const DBRow& row : ClientDb::GetRows("card_cost")) {
      highest = std::max(highest, row["grade_6"].ToInt());
    }
    // One share for each of the three deck slots: if the highest "grade_6" cost is 40, the limit
    // is 120.
    cards_.unlimitedCost = 3 * highest;
  }
  return cards_.unlimitedCost;
}
