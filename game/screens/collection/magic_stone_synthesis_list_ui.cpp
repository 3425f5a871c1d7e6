/*
 * Shows the stones that can be combined, and is driven by commands from other screens. A fill
 * builds the tiles anew and then disables the chosen ones. A refresh only sets which tiles are
 * enabled, and a changed wish only touches its mark, so neither moves the list.
 */
#include "game/screens/collection/magic_stone_synthesis_list_ui.h"

#include "game/data/user_data.h"
#include "game/screens/collection/magic_stone_order.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

MagicStoneSynthesisListUi::MagicStoneSynthesisListUi() {
  using Self = MagicStoneSynthesisListUi;
  // The parameters of each handler must match in order and type what the sender posts: here rank,
  // order, left and right number.
  Hear(UiCommandType::kFillMagicStoneSynthesisList, this, &Self::ShowMagicStoneList);
  Hear(UiCommandType::kRefreshMagicStoneSynthesisList, this, &Self::UpdateMagicStoneIconState);
  Hear(UiCommandType::kClearMagicStoneSynthesisList, this, &Self::ClearMagicStoneList);
  Hear(UiCommandType::kMagicStoneWishChanged, this, &Self::UpdateMagicStoneIconWish);
}

void MagicStoneSynthesisListUi::ShowMagicStoneList(MagicStoneRankType rank,
                                                   MagicStoneListSortTypeInSynthesis order, int leftNo,
                                                   int rightNo) {
  grid_.Clear();
  // Added before the loop, so the choice of no stone is there even when no stone fits.
  grid_.Add()->SetExceptIcon();
  for (const MagicStoneData* stone : GetOwnMagicStones(order == MagicStoneListSortTypeInSynthesis::kByWish
                                                           ? MagicStoneListSortingType::kByWish
                                                           : MagicStoneListSortingType::kByProperty)) {
    if (stone->grade == rank && stone->attached == 0) grid_.Add()->SetOwnMagicStone(stone->no);
  }
  UpdateMagicStoneIconState(leftNo, rightNo);
  grid_.ResetPosition();
}

void MagicStoneSynthesisListUi::UpdateMagicStoneIconState(int leftNo, int rightNo) {
  for (const auto& icon : grid_.GetTiles()) {
    const int no = icon->GetMagicStoneServerNo();
    // Each stone is set either way, so one that has left its place can be chosen again. With 17 on
    // the left and 0 on the right, only 17 is disabled.
    if (!icon->IsExceptIcon()) SetEnabled(icon, no != leftNo && no != rightNo);
  }
}

void MagicStoneSynthesisListUi::UpdateMagicStoneIconWish(int serverNo) {
  const MagicStoneData* stone = Me().GetMagicStoneData(serverNo);
  if (!stone) return;
  for (const auto& icon : grid_.GetTiles()) {
    // The tile stays where it is, even when the list is sorted by wish. The next fill puts it in
    // its new place.
    if (icon->GetMagicStoneServerNo() == serverNo) icon->SetWishVisible(stone->mark == 1);
  }
}

void MagicStoneSynthesisListUi::OnTapped(MagicStoneIconUi* icon) {
  if (callback_) callback_(icon);
}
