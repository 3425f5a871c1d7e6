#pragma once

#include <array>
#include <vector>

#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/tile_grid.h"

// The numbers of the cards that may come for each element: fire, water, light.
using RandomCardPools = std::array<std::vector<int>, 3>;

// The player's spirits of an element, with a mark on those that may come. Before them lies the button that
// takes all out.
class CardRandomSelectListUi : public engine::Layer {
 public:
  void UpdateList(CardType filter, const RandomCardPools& pools);
  void ClearList() { grid_.Clear(); }
  void SetRandomSelectMark(int cardNo, CardType pool);  // kNone: it is in no pool

 private:
  void RandomCardUpEventHandler(MiddleCardButtonUi* tile);
  void RandomCardHoldEventHandler(MiddleCardButtonUi* tile);

  TileGrid<MiddleCardButtonUi> grid_{this, &CardRandomSelectListUi::RandomCardUpEventHandler,
                                     &CardRandomSelectListUi::RandomCardHoldEventHandler};
};
