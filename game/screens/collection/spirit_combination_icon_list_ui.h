#pragma once

#include "game/screens/collection/spirit_combination_icon_button_ui.h"
#include "game/screens/collection/worn_emblems.h"
#include "game/ui/tile_grid.h"

// The icons of all emblems, from which the player chooses what he wears.
class SpiritCombinationIconListUi : public engine::Layer {
 public:
  using Callback = std::function<void(SpiritCombinationIconButtonUi* icon)>;

  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  // The icons that are there already stay in their places and show what is true now.
  void ShowSpiritCombinationIconList(CombinationSortingType order, const WornEmblems& worn);
  void ResetPosition() { grid_.ResetPosition(); }
  void ClearBtnList() { grid_.Clear(); }

  const std::vector<Ref<SpiritCombinationIconButtonUi>>& GetIcons() const { return grid_.GetTiles(); }
  void SpiritCombinationIconBtnSelector(SpiritCombinationIconButtonUi* icon);

 private:
  TileGrid<SpiritCombinationIconButtonUi> grid_{
      this,
      &SpiritCombinationIconListUi::SpiritCombinationIconBtnSelector,
      nullptr,
      {.left = 65, .top = -100, .width = 105, .height = -110}};
  Callback callback_;
};
