/*
 * A layer that leaves the placing of tiles and the reading of touches to a TileGrid and keeps only
 * the owner's callback itself. Touches enter through CardBtnSelector, go to the grid and come back
 * as OnTapped or OnHeld.
 */
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/layer.h"
#include "game/data/data_records.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/tile_grid.h"

// The player's spirits on a page, in the order that the page gives them.
class CardSmallBtnListUi : public engine::Layer {
 public:
  enum class ListMode : int { kNormal = 0, kPromotion = 1 };  // who can't be promoted is dark
  using Callback = std::function<void(MiddleCardButtonUi* tile)>;

  void SetCallbackFunc(Callback callback) { chosen_ = std::move(callback); }
  void UpdateList(ListMode mode, const std::vector<const CardData*>& cards);
  void ClearList() { grid_.Clear(); }
  void ResetPosition() { grid_.ResetPosition(); }

  // A reference and not a copy: UpdateList and ClearList empty the grid, so don't hold on to it
  // across those calls.
  const std::vector<Ref<MiddleCardButtonUi>>& GetTiles() const { return grid_.GetTiles(); }
  void CardBtnSelector(MiddleCardButtonUi* tile, unsigned event) { grid_.OnTouch(tile, event); }

 private:
  void OnTapped(MiddleCardButtonUi* tile);
  void OnHeld(MiddleCardButtonUi* tile);

  TileGrid<MiddleCardButtonUi> grid_{this, &CardSmallBtnListUi::OnTapped, &CardSmallBtnListUi::OnHeld,
                                     TileSteps{30, -120, 115, -120}};
  Callback chosen_;
};
