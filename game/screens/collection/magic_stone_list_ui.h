#pragma once

#include <functional>

#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/screens/collection/magic_stone_order.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/tile_grid.h"

enum class CardListSortingType : int { kByReinforce = 1, kByProperty = 2 };

// A list of the player's magic stones, or of the spirits that can wear one of them.
class MagicStoneListUi : public engine::Layer {
 public:
  using SpiritCallback = std::function<void(MiddleCardButtonUi* tile)>;
  using MagicStoneCallback = std::function<void(MagicStoneIconUi* icon)>;

  void SetSpiritCallbackFunc(SpiritCallback callback) { spiritTapped_ = std::move(callback); }
  void SetMagigcStoneCallbackFunc(MagicStoneCallback callback) { stoneTapped_ = std::move(callback); }

  // -- Spirits
  void UpdateSpiritList(CardListSortingType order);
  int GetSpiritListSize() const { return static_cast<int>(spirits_.GetTiles().size()); }
  void SetTouchEnabledSpirit(bool enabled);

  // -- Magic stones of one kind, or of all for -1
  void UpdateMagicStoneList(int kind, MagicStoneListSortingType order);
  void UpdateMagicStoneSell(int kind, MagicStoneListSortingType order, MagicStoneRankType greyRank);
  void UpdateMagicStoneData(int serverNo, bool check);  // the one icon that shows this stone
  void SetTouchEnabledMagicStone(bool enabled);

  void ClearList();

 private:
  void OnSpiritTapped(MiddleCardButtonUi* tile);
  void OnSpiritHeld(MiddleCardButtonUi* tile);
  void OnMagicStoneTapped(MagicStoneIconUi* icon);

  TileGrid<MiddleCardButtonUi> spirits_{this, &MagicStoneListUi::OnSpiritTapped,
                                        &MagicStoneListUi::OnSpiritHeld};
  TileGrid<MagicStoneIconUi> stones_{this, &MagicStoneListUi::OnMagicStoneTapped};
  SpiritCallback spiritTapped_;
  MagicStoneCallback stoneTapped_;
};
