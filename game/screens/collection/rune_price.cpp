/*
 * Handles a price in runes from the table's words to the message that it can't be paid. Read turns
 * the words into enum values, the stream methods carry these through commands, and the other
 * functions use the same values as indexes into captions, the player's rune counts and the icon
 * table. The numeric order of both enums is therefore part of the logic.
 */
#include "game/screens/collection/rune_price.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/screens/shop/rune_counts.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

// Both arrays are indexed by the enum's value, so their order has to follow RuneDataType and
// RuneDataRankType.
constexpr const char* kTypeCaptions[] = {"boss_capt", "dungeon_capt"};
constexpr const char* kRankCaptions[] = {"bronze_capt", "silver_capt", "gold_capt"};

}  // namespace

// Only "boss", "low" and "mid" are compared. Any other type becomes kDungeon and any other rank
// kGold, so "high" is reached by falling through.
RunePrice RunePrice::Read(const std::string& type, const std::string& rank, int amount) {
  return {.type = type == "boss" ? RuneDataType::kBoss : RuneDataType::kDungeon,
          .rank = rank == "low"   ? RuneDataRankType::kBronze
                  : rank == "mid" ? RuneDataRankType::kSilver
                                  : RuneDataRankType::kGold,
          .amount = amount};
}

// LoadFromStream reads the fields in this same order; a change here needs the same change there.
void RunePrice::WriteToStream(DataStream& stream) const {
  stream.Write(type);
  stream.Write(rank);
  stream.Write(amount);
}

void RunePrice::LoadFromStream(const DataStream& stream) {
  stream.Read(type);
  stream.Read(rank);
  stream.Read(amount);
}

bool RunePrice::CanBePaid() const {
  // The counts lie in one row, three ranks for each type: type value 1 and rank value 2 give 1 * 3
  // + 2 = 5. Having exactly the amount is enough.
  return GetOwnRunes().at(static_cast<int>(type) * 3 + static_cast<int>(rank)) >= amount;
}

std::string RunePrice::GetIcon() const {
  // The table counts types and ranks from 1, the enums from 0.
  return ClientDb::GetDBAttribute("rune_rank", "type", Util::Int2Str(static_cast<int>(type) + 1), "rank_kind",
                                  Util::Int2Str(static_cast<int>(rank) + 1), "icon_img_res_path")
      .ToString();
}

void ShowNotEnoughRunesBox(const RunePrice& price) {
  PostUiCommand(
      UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("not_enough_rune_title"),
      Util::FormatText(ClientDb::GetCaption("not_enough_rune_content2"),
                       {ClientDb::GetCaption(kRankCaptions[static_cast<int>(price.rank)]),
                        ClientDb::GetCaption(kTypeCaptions[static_cast<int>(price.type)]), price.amount}),
      UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
}
