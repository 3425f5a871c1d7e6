#pragma once

#include <functional>
#include <vector>

#include "game/data/data_records.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command.h"

// By element, or by copies. The page's button names the order in force.
enum class CardListSortTypeInSynthesis : int { kByElement = 0, kFewestFirst = 1, kMostFirst = 2, kNone = 4 };

// The spirits of one grade that the player can spare, with their number. Before them lies the choice of
// nobody.
class SpareCardListUi : public engine::Layer, public UiCommandHandler {
 public:
  using Callback = std::function<void(MiddleCardButtonUi* tile)>;

  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  TileGrid<MiddleCardButtonUi>& GetGrid() { return grid_; }

 protected:
  void Fill(CardGrade grade, CardListSortTypeInSynthesis order, bool showStars);
  // These were chosen already, a number for each copy. Who has fewer than `needed` left is dark.
  void UpdateCounts(const std::vector<int>& chosenNos, int needed);

 private:
  void OnTapped(MiddleCardButtonUi* tile);
  void OnHeld(MiddleCardButtonUi* tile);

  TileGrid<MiddleCardButtonUi> grid_{this, &SpareCardListUi::OnTapped, &SpareCardListUi::OnHeld};
  CardGrade grade_ = -1;
  Callback callback_;
};
