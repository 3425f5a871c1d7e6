/*
 * Holds a grid of magic stone icons that a command fills and empties, so its owner need not call
 * it for that. The owner only sets a callback, which gets the tapped icon.
 */
#pragma once

#include <functional>

#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command.h"

// All kinds of magic stones, each in its greatest splendour.
class IllustratedMagicStoneListUi : public engine::Layer, public UiCommandHandler {
 public:
  using Callback = std::function<void(MagicStoneIconUi* icon)>;

  IllustratedMagicStoneListUi();
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  TileGrid<MagicStoneIconUi>& GetGrid() { return grid_; }

 private:
  void OnFilled(bool filled);
  void ShowMagicStoneList();
  void OnTapped(MagicStoneIconUi* icon);

  TileGrid<MagicStoneIconUi> grid_{this, &IllustratedMagicStoneListUi::OnTapped};
  Callback callback_;
};
