/*
 * Reads rune prices from a table, compares them with what the player owns and puts the owned
 * counts on labels. Everything goes by position in a Runes array, so the owned counts, the price
 * fields and the label names must keep one order; swapping two in one place would charge or show
 * the wrong kind.
 */
#include "game/screens/shop/rune_counts.h"

#include <algorithm>
#include <functional>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"

namespace {

Runes GetOwnRunes() {
  const RuneData& own = Me().GetRuneData();
  return {own.bossLow, own.bossMid, own.bossHigh, own.dungeonLow, own.dungeonMid, own.dungeonHigh};
}

}  // namespace

Runes GetRunePrice(const char* table, int no) {
  constexpr const char* kFields[] = {"boss_rune_low_price",    "boss_rune_mid_price",
                                     "boss_rune_high_price",   "dungeon_rune_low_price",
                                     "dungeon_rune_mid_price", "dungeon_rune_high_price"};
  Runes price;
  for (size_t i = 0; i < price.size(); ++i) {
    price[i] = ClientDb::GetDBAttribute(table, no, kFields[i]).ToInt();
  }
  return price;
}

bool HasRunes(const Runes& price) {
  const Runes own = GetOwnRunes();
  // Each kind must suffice by itself. Owning 5 and 0 of two kinds doesn't pay a price of 4 and 1,
  // though a plain >= of the arrays would say so, since it decides at the first difference.
  return std::equal(own.begin(), own.end(), price.begin(), std::greater_equal<>());
}

std::string FormatOwnedCount(int count) {
  constexpr int kMost = 99;
  // 99 still appears as "99", while 100 becomes "99+".
  return count > kMost ? Util::FormatText("%d+", {kMost}) : Util::Int2Str(count);
}

void RuneCounts::Bind(LayoutBinder& layout, const std::string& prefix, const std::string& suffix) {
  constexpr const char* kKinds[] = {"boss_bronze",    "boss_silver",    "boss_gold",
                                    "dungeon_bronze", "dungeon_silver", "dungeon_gold"};
  for (size_t i = 0; i < labels_.size(); ++i) layout.Bind(prefix + kKinds[i] + suffix, labels_[i]);
}

void RuneCounts::Update() {
  const Runes own = GetOwnRunes();
  for (size_t i = 0; i < labels_.size(); ++i) labels_[i]->SetCaption(FormatOwnedCount(own[i]));
}
