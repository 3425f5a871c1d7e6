#pragma once

#include <functional>
#include <vector>

#include "engine/scene/layer.h"
#include "game/data/data_records.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/tile_grid.h"

// The spirits from which the player fills his deck. Before them lies the choice of nobody.
class CardInventoryUi : public engine::Layer {
 public:
  using Callback = std::function<void(MiddleCardButtonUi* tile)>;

  void SetTapCallback(Callback callback) { tapped_ = std::move(callback); }
  void UpdateList(const std::vector<const CardData*>& cards);
  void ClearList() { grid_.Clear(); }
  void ResetPosition() { grid_.ResetPosition(); }
  // Who can't stand in this place is dark; without a place nobody is.
  void SetSelected(CardType element);

  const std::vector<Ref<MiddleCardButtonUi>>& GetTiles() const { return grid_.GetTiles(); }
  void CardButtonUpEventHandler(MiddleCardButtonUi* tile);

 private:
  void AddCard(const CardData& card, bool isNew);
  void OnHeld(MiddleCardButtonUi* tile);

  TileGrid<MiddleCardButtonUi> grid_{this, &CardInventoryUi::CardButtonUpEventHandler,
                                     &CardInventoryUi::OnHeld};
  Callback tapped_;
  CardType selected_ = CardType::kNone;
};
