#pragma once

#include <vector>

#include "game/screens/collection/magic_stone_list_ui.h"
#include "game/ui/base_ui.h"

// All of the player's magic stones and the room for them. On the second tab he ticks those that he sells.
class MagicStoneInventoryUi : public BaseUi {
 public:
  MagicStoneInventoryUi() : BaseUi(UiId::kMagicStoneInventoryUi) {}
  void Show() override;

 private:
  enum InventoryType { kInventory = 0, kSell = 1 };
  // What both tabs have.
  struct Tab {
    const char* picture;
    Ref<engine::ControlButton> button;
    Ref<engine::Node> wrapper;
    Ref<engine::TextLabel> count;
    Ref<engine::BitmapLabel> pieces;
    Ref<ZoomControlButtonUi> sorting;
    Ref<engine::ScrollView> view;
    Ref<MagicStoneListUi> list;
  };

  void Bind(LayoutBinder& layout) override;
  void BindTab(LayoutBinder& layout, InventoryType type, const std::string& name, const std::string& label);
  void OnNodesLoaded() override;

  // -- What the tab in front shows
  void TryShow(InventoryType type);
  void ShowList(MagicStoneListSortingType order);
  void UpdateMagicStoneCount();
  void UpdateMagicStoneSelectCount();

  // -- Touches
  void InventoryTabBtnSelector();
  void SellTabBtnSelector();
  void SortingBtnSelector();
  void ExitBtnSelector();
  void MagicStoneIconSelector(MagicStoneIconUi* icon);
  void ToggleSelection(MagicStoneIconUi* icon);
  void OnWishChanged();

  // -- More room
  void ExpendBtnSelector();
  void OnExpansionConfirmed();
  void OnExpanded();

  // -- Selling
  int GetSelectedPrice() const;
  void SellBtnSelector();
  void OnSaleConfirmed();
  void OnSold();

  std::array<Tab, 2> tabs_{Tab{"tab_list"}, Tab{"tab_break"}};
  Ref<ZoomControlButtonUi> expand_;
  Ref<engine::TextLabel> selectCount_, nothingLabel_;
  Ref<engine::BitmapLabel> selectPrice_;
  Ref<engine::Node> nothing_;

  InventoryType type_ = kInventory;
  MagicStoneListSortingType order_ = MagicStoneListSortingType::kByProperty;
  std::vector<int> selected_;  // the server's numbers of the ticked stones
  int touchedNo_ = 0;          // of the stone last touched
  int goldBeforeSale_ = 0;
};
