#pragma once

#include <functional>

#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command.h"

enum class MagicStoneListSortTypeInSynthesis : int { kByProperty = 0, kByWish = 1 };

// The magic stones of one rank that no spirit wears. Before them lies the choice of no stone.
class MagicStoneSynthesisListUi : public engine::Layer, public UiCommandHandler {
 public:
  using Callback = std::function<void(MagicStoneIconUi* icon)>;

  MagicStoneSynthesisListUi();
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  TileGrid<MagicStoneIconUi>& GetGrid() { return grid_; }

 private:
  void ShowMagicStoneList(MagicStoneRankType rank, MagicStoneListSortTypeInSynthesis order, int leftNo,
                          int rightNo);
  void UpdateMagicStoneIconState(int leftNo, int rightNo);  // those that are chosen can't be chosen again
  void UpdateMagicStoneIconWish(int serverNo);
  void ClearMagicStoneList() { grid_.Clear(); }
  void OnTapped(MagicStoneIconUi* icon);

  TileGrid<MagicStoneIconUi> grid_{this, &MagicStoneSynthesisListUi::OnTapped};
  Callback callback_;
};
