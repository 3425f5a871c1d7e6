#pragma once

#include <vector>

#include "game/screens/shop/shop_item_button_ui.h"
#include "game/ui/zoom_button.h"

enum class UiCommandType : int;

// The currency shop's two pages: spirit stones for money, and gold for spirit stones. The shop of the lobby
// and the one in a battle each have them in a layout of their own.
class ShopPages {
 public:
  // What the player answers to a question: buy the gold, show the spirit stones.
  ShopPages(UiCommandType buyGold, UiCommandType showSpiritStones)
      : buyGold_(buyGold), showSpiritStones_(showSpiritStones) {}

  // For the owner to bind.
  struct Page {
    Ref<ZoomControlButtonUi> tab;
    Ref<engine::Node> page;
    std::vector<Ref<ShopItemButtonUi>> rows;
  };
  Page spiritStones, gold;

  void Init();  // once the layout is there
  void Fill();  // with today's offers; a row without one is hidden
  void Show(ShopType page);
  void BuyAskedGold();  // the offer of the last question

 private:
  void Fill(ShopType type, const Page& page);
  void OnRowTapped(const ShopItemData& item);

  UiCommandType buyGold_, showSpiritStones_;
  ShopItemData askedGold_;
};
