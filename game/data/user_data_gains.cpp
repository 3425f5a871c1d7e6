/*
 * Turns the field changes that an operation left in the tables into lists of assets or cards for
 * display. Each value knows its number before and after a given modifier, and the difference
 * becomes the quantity. Cards are listed copy by copy, while items and currencies get one entry
 * with an amount. The methods append to the caller's list without clearing it, and they work only
 * while the reply's dirty marks are still set.
 */
#include <algorithm>

#include "game/data/user_data.h"

// What one operation of the last reply gave or took.

namespace {

// Indexed by grade - 1, so kMaxCardGrade must not exceed the six names here.
constexpr const char* kCountFields[] = {"grade1_cnt", "grade2_cnt", "grade3_cnt",
                                        "grade4_cnt", "grade5_cnt", "grade6_cnt"};

// Negative when the operation took something: from 150 to 120 gives -30.
int GetChange(const UserData::Value* value, UserData::Modifier modifier) {
  return value->GetInt(modifier) - value->GetPrevInt(modifier);
}

// Lists hold one entry a copy. No operation gives so many; a number gone wrong must not fill the memory.
int CountCopies(const UserData::Value* count, UserData::Modifier modifier) {
  constexpr int kMostCopies = 1000;
  // Only the upper end is limited. A loss stays negative, and the callers' loops, which run while
  // copies > 0, then add nothing.
  return std::min(GetChange(count, modifier), kMostCopies);
}

// Of one field under the operation; none when the operation did not write it.
bool FindChange(const UserData::Record* row, const char* field, UserData::Modifier modifier, int& change) {
  const UserData::Value* value = row ? row->GetValue(field) : nullptr;
  if (!value || !value->IsDirty(modifier)) return false;
  change = GetChange(value, modifier);
  return true;
}

void AddCards(const std::map<int, UserData::Record>& cards, UserData::Modifier modifier,
              std::vector<Asset>& out) {
  for (const auto& [key, row] : cards) {
    for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
      const UserData::Value* count = row.GetValue(kCountFields[grade - 1]);
      // A previous count of -1 is not treated as an amount; from -1 to 1, the subtraction would
      // report two copies. Each row must have all the count fields, since the value is used
      // without a null test.
      if (!count->IsDirty(modifier) || count->GetPrevInt(modifier) == -1) continue;
      // A count that goes from 1 to 3 adds two entries of quantity 1 each.
      for (int copies = CountCopies(count, modifier); copies > 0; --copies) {
        out.push_back({AssetType::kCard, row.GetInt("idx"), grade, 1});
      }
    }
  }
}

void AddItems(const std::map<int, UserData::Record>& items, UserData::Modifier modifier,
              std::vector<Asset>& out) {
  int change = 0;
  for (const auto& [key, row] : items) {
    if (FindChange(&row, "cnt", modifier, change)) {
      // Items have no grade, hence -1. The change goes in with its sign, so a used item shows as a
      // negative quantity.
      out.push_back({AssetType::kItem, row.GetInt("idx"), -1, change});
    }
  }
}

}  // namespace

// Reports losses as well as gains for currencies, items and resources; cards and magic stones
// appear only when gained or newly written. The entries come in a fixed order: balances, cards,
// items, magic stones, then the other resources.
void UserData::FindAsset(Modifier modifier, std::vector<Asset>& out) const {
  const struct {
    const char *table, *field;
    AssetType type;
    // Defaults for the entries that name no idx or grade. The rune entries set both: idx 1 for
    // boss and 2 for dungeon, with grades 1 to 3 for low, mid and high.
    int idx = 0, grade = -1;
  } balance[] = {{"tbl_balance", "gold", AssetType::kGold},
                 {"tbl_balance", "summon_point", AssetType::kSummonPoint},
                 {"tbl_balance", "spirit_stone", AssetType::kSpiritStone},
                 {"tbl_balance", "spirit_stone_from_cash", AssetType::kSpiritStone},
                 {"tbl_balance", "premium_ticket", AssetType::kPremiumTicket},
                 {"tbl_balance", "medal", AssetType::kMedal},
                 {"tbl_balance", "star", AssetType::kStar}},
    resources[] = {{"tbl_magicstone_conf", "piece", AssetType::kPiece},
                   {"tbl_magicstone_conf", "scroll", AssetType::kScroll},
                   {"tbl_balance", "play_coin", AssetType::kWing},
                   {"tbl_playcoin", "wing_stage", AssetType::kStageWing},
                   {"tbl_playcoin", "wing_insane", AssetType::kInsaneWing},
                   {"tbl_rune", "boss_low", AssetType::kRune, 1, 1},
                   {"tbl_rune", "boss_mid", AssetType::kRune, 1, 2},
                   {"tbl_rune", "boss_high", AssetType::kRune, 1, 3},
                   {"tbl_rune", "dungeon_low", AssetType::kRune, 2, 1},
                   {"tbl_rune", "dungeon_mid", AssetType::kRune, 2, 2},
                   {"tbl_rune", "dungeon_high", AssetType::kRune, 2, 3}};
  int change = 0;
  // Takes either array, although their lengths differ, and skips fields that this operation did
  // not write. Spirit stones come from two fields, so one operation can yield two entries of that
  // type.
  auto addCounted = [&](const auto& fields) {
    for (const auto& each : fields) {
      if (FindChange(SingleRow(each.table), each.field, modifier, change))
        out.push_back({each.type, each.idx, each.grade, change});
    }
  };

  addCounted(balance);
  AddCards(Rows("tbl_card"), modifier, out);
  AddItems(Rows("tbl_item"), modifier, out);
  for (const auto& [key, row] : Rows("tbl_magicstone")) {
    // A written "no" is the sign of a stone that this operation brought; changes to a stone's
    // other fields do not list it.
    if (row.IsFieldDirty("no", modifier)) out.push_back({AssetType::kMagicStone, row.GetInt("no"), -1, 1});
  }
  addCounted(resources);
}

void UserData::GetSummonGachaResult(std::vector<Asset>& out, Modifier modifier) const {
  auto addGained = [&](const char* table, const char* field, AssetType type) {
    int change = 0;
    // Gold or tickets spent on the summon also change these fields; the test for a positive change
    // keeps them out of the result.
    if (FindChange(SingleRow(table), field, modifier, change) && change > 0)
      out.push_back({type, 0, -1, change});
  };
  AddCards(Rows("tbl_card"), modifier, out);
  AddItems(Rows("tbl_item"), modifier, out);
  addGained("tbl_balance", "gold", AssetType::kGold);
  addGained("tbl_balance", "premium_ticket", AssetType::kPremiumTicket);
  GetNewMagicStoneFromGift(out, modifier);
  addGained("tbl_magicstone_conf", "scroll", AssetType::kScroll);
}

void UserData::GetQuestRewardNewCardList(std::vector<Asset>& out) const {
  const Modifier reward = "quest_reward";
  for (const auto& [key, row] : Rows("tbl_card")) {
    for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
      const Value* count = row.GetValue(kCountFields[grade - 1]);
      // Only grades of which the player had none count as new. From 0 to 2 gives two entries, from
      // 1 to 2 gives none.
      if (!count->IsDirty(reward) || count->GetPrevInt(reward) != 0) continue;
      for (int copies = CountCopies(count, reward); copies > 0; --copies) {
        out.push_back({AssetType::kCard, row.GetInt("idx"), grade, 1});
      }
    }
  }
}

void UserData::GetNewMagicStoneFromGift(std::vector<Asset>& out, Modifier modifier) const {
  for (const auto& [key, row] : Rows("tbl_magicstone")) {
    // Any field written by the operation is enough here, and the stone's real grade is passed on,
    // where FindAsset looks at "no" alone and gives -1.
    if (row.IsLive() && row.IsDirty(modifier)) {
      out.push_back({AssetType::kMagicStone, row.GetInt("no"), row.GetInt("grade"), 1});
    }
  }
}

void UserData::AcquireNewBitChangeCardFromGift(std::vector<NewCardData>& out) const {
  const Modifier gift = "recv_gift";
  for (const auto& [key, row] : Rows("tbl_card")) {
    const Value* news = row.GetValue("acquire_new_bits_change");
    if (!news->IsDirty()) continue;
    // XOR leaves the bits that differ. From binary 0001 to 0101 it gives 0100, the bit of grade 3,
    // so only that grade can pass the test below.
    const int turned = news->GetPrevInt() ^ news->GetInt();
    for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
      const Value* count = row.GetValue(kCountFields[grade - 1]);
      // Shifting binds tighter than &, so this tests bit grade - 1. The count must also have been
      // written by the gift: a bit turned by another operation adds nothing.
      if (!count->IsDirty(gift) || !(turned & 1 << (grade - 1))) continue;
      for (int copies = CountCopies(count, gift); copies > 0; --copies)
        out.push_back({row.GetInt("idx"), grade});
    }
  }
}

// Lists added copies of cards already owned too, since it sets no condition on the earlier count.
void UserData::GetAcquiredNewCard(std::vector<NewCardData>& out, Modifier modifier) const {
  for (const auto& [key, row] : Rows("tbl_card")) {
    for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
      const Value* count = row.GetValue(kCountFields[grade - 1]);
      if (!count->IsDirty(modifier)) continue;
      for (int copies = CountCopies(count, modifier); copies > 0; --copies)
        out.push_back({row.GetInt("idx"), grade});
    }
  }
}

bool UserData::IsSpiritChangeMagicStone(int cardNo) const {
  for (const auto& [key, row] : Rows("tbl_card")) {
    const Value* stone = row.GetValue("magicstone_no");
    // True when a stone was replaced or taken out: from 5 to 7 or from 5 to 0. Setting a first
    // stone, from 0 to 7, does not count.
    if (row.GetInt("idx") == cardNo && stone->GetPrevInt() != 0 && stone->GetPrevInt() != stone->GetInt())
      return true;
  }
  return false;
}
