/*
 * Mirrors the round gacha's prize slots from their live rows and reports the summon discount.
 * Slots are cached in gacha_, while counts, the won slot and the discount are read from the tables
 * when asked for.
 */
#include <algorithm>

#include "game/data/lobby_context.h"
#include "game/data/summon_discount.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

void UserData::UpdateRoundGachaInfo() {
  for (const auto& [key, row] : Rows("tbl_round_gacha")) {
    // Only changed live rows are copied, so the other slots keep what an earlier reply gave them.
    if (!row.IsDirty() || !row.IsLive()) continue;
    const int slot = row.GetInt("slot_no");
    gacha_.slots[slot] = {.slotNo = slot,
                          .type = static_cast<AssetType>(row.GetInt("type")),
                          .idx = row.GetInt("idx"),
                          .grade = row.GetInt("grade"),
                          .quantity = row.GetInt("quantity"),
                          .disabled = row.GetInt("disabled")};
  }
}

void UserData::UpdateGachaDiscountState() {
  PostUiCommand(UiCommandType::kSummonDiscountChanged);
  // A new end time is what marks a discount as started; other changes to it only refresh the
  // display through the command above.
  if (!IsSingleDirty("tbl_gacha_discount", "end_time")) return;
  LobbyContext::GetSummonDiscount().SetBannerDue();
  PostUiCommand(UiCommandType::kSummonDiscountStarted);
}

int UserData::GetTodayGachaCount() const {
  return SingleInt("tbl_round_gacha_status", "gacha_count");
}

// Finds the row whose "disabled" field this operation wrote, so it must be asked while those marks
// still stand. -1 means that no slot was touched.
int UserData::GetTodayGachaResultSlotNo(Modifier modifier) const {
  for (const auto& [key, row] : Rows("tbl_round_gacha")) {
    if (row.IsFieldDirty("disabled", modifier)) return row.GetInt("slot_no");  // the prize that was won
  }
  return -1;
}

int UserData::GetGachaDiscountLevel() const {
  // The stored level can outlive the discount, so it counts only while time remains.
  return GetRemainDiscountTime() > 0 ? SingleInt("tbl_gacha_discount", "level") : 0;
}

int UserData::GetRemainDiscountTime() const {
  // An end time of 1000 gives 60 at 940, and 0 from 1000 onwards, never a negative rest.
  return std::max(SingleInt("tbl_gacha_discount", "end_time") - LobbyContext::GetCurTime(), 0);
}
