#pragma once

#include <functional>

#include "game/data/data_records.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command.h"

enum class CardListSortTypeInSynthesis : int { kByElement = 0, kFewestFirst = 1, kMostFirst = 2, kNone = 4 };

// The spirits of one grade that the player can spare, with their number. Before them lies the choice of
// nobody.
class OwnCardListUi : public engine::Layer, public UiCommandHandler {
 public:
  using Callback = std::function<void(MiddleCardButtonUi* tile)>;

  OwnCardListUi();
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  TileGrid<MiddleCardButtonUi>& GetGrid() { return grid_; }

 private:
  void ShowCardList(CardGrade grade, CardListSortTypeInSynthesis order, int leftCardNo, int rightCardNo);
  void UpdateCardCountList(int leftCardNo, int rightCardNo);  // two copies may be chosen already
  void OnTapped(MiddleCardButtonUi* tile);
  void OnHeld(MiddleCardButtonUi* tile);

  TileGrid<MiddleCardButtonUi> grid_{this, &OwnCardListUi::OnTapped, &OwnCardListUi::OnHeld};
  CardGrade grade_ = -1;
  Callback callback_;
};
