/*
 * Fills a grid with one icon for each kind of magic stone in the magic_stone_total table, leaving
 * out those that LobbyContext disables. The command kSetMagicStoneBookFilled drives it: true
 * builds the grid from the table, false leaves it empty. Taps go from the grid to the callback.
 */
#include "game/screens/collection/illustrated_magic_stone_list_ui.h"

#include <algorithm>
#include <tuple>

#include "game/app/util_convert.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/ui/ui_command_type.h"

namespace {

struct MagicStoneBookData {
  int idx = 0, sortIndex = 0;
  CardType type = CardType::kNone;
};

// By element, those of two elements last.
std::vector<MagicStoneBookData> ReadKinds() {
  std::vector<MagicStoneBookData> kinds;
  for (const DBRow& row : ClientDb::GetRows("magic_stone_total")) {
    const MagicStoneBookData kind{row["idx"].ToInt(), row["sort_index"].ToInt(),
                                  Util::ToMagicStoneType(row["type"].ToString())};
    if (!LobbyContext::IsDisableMagicStone(kind.idx)) kinds.push_back(kind);
  }
  std::stable_sort(kinds.begin(), kinds.end(), [](const MagicStoneBookData& a, const MagicStoneBookData& b) {
    // The element decides first and sort_index only within it: element 1 with index 9 comes before
    // element 2 with index 1.
    return std::tie(a.type, a.sortIndex) < std::tie(b.type, b.sortIndex);
  });
  return kinds;
}

}  // namespace

IllustratedMagicStoneListUi::IllustratedMagicStoneListUi() {
  Hear(UiCommandType::kSetMagicStoneBookFilled, this, &IllustratedMagicStoneListUi::OnFilled);
}

void IllustratedMagicStoneListUi::OnFilled(bool filled) {
  // Clearing comes first in both cases, so a second true rebuilds the list instead of doubling it.
  grid_.Clear();
  if (filled) ShowMagicStoneList();
}

void IllustratedMagicStoneListUi::ShowMagicStoneList() {
  for (const MagicStoneBookData& kind : ReadKinds()) {
    MagicStoneIconUi* icon = grid_.Add();
    icon->SetEmptyIcon();
    icon->SetMagicStoneImage(kind.idx, MagicStoneRankType::kSS);
    icon->SetTouchEnabled(true);
  }
  grid_.ResetPosition();
}

void IllustratedMagicStoneListUi::OnTapped(MagicStoneIconUi* icon) {
  // Calling an empty std::function throws, so a tap without a callback is dropped.
  if (callback_) callback_(icon);
}
