/*
 * A layer with a grid of card tiles for one item at a time. The page around it fills the list
 * through UpdateList and empties it after closing; taps and the answers to them are handled in
 * here.
 */
#pragma once

#include <string>

#include "engine/scene/layer.h"
#include "game/data/data_records.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command.h"

// The player's spirits, to choose the one that gets an item. Who has no use for it is dark.
class SelectUseCrystalCardSmallBtnListUi : public engine::Layer, public UiCommandHandler {
 public:
  SelectUseCrystalCardSmallBtnListUi();

  // The item's id decides which cards are dark, so a change of item needs a new call.
  void UpdateList(const std::vector<const CardData*>& cards, const std::string& itemId);
  void ClearList() { grid_.Clear(); }
  void ResetPosition() { grid_.ResetPosition(); }

 private:
  void AddCard(const CardData& card);
  bool CanUse(const CardData& card) const;
  void UpdateChosenCard();
  void OnTapped(MiddleCardButtonUi* tile);
  void OnHeld(MiddleCardButtonUi* tile);
  void AskUseCrystal(const CardData& card);

  void UseLevelCapItem();
  void OnLevelCapItemUsed();

  TileGrid<MiddleCardButtonUi> grid_{this,
                                     &SelectUseCrystalCardSmallBtnListUi::OnTapped,
                                     &SelectUseCrystalCardSmallBtnListUi::OnHeld,
                                     {.left = 30, .top = -110, .width = 115, .height = -110}};
  std::string itemId_;
  ItemCategory category_ = ItemCategory::kNone;
  // A card number, not the id that tiles carry. It outlives the box and a refilled list, until the
  // next tap that is accepted.
  int chosenCard_ = 0;
};
