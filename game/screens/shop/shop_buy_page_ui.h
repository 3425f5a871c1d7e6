/*
 * A lobby screen whose tab buttons only switch pages; the offers, the taps and the gold order are
 * the work of the shop pages it owns.
 */
#pragma once

#include "engine/draw/label.h"
#include "game/screens/shop/shop_pages.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// The lobby's currency shop: spirit stones for money, and gold for spirit stones.
class ShopBuyPageUi : public BaseUi {
 public:
  ShopBuyPageUi() : BaseUi(UiId::kShopBuyPageUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened(ShopType page);
  void TabSpiritButtonSelector() { shop_.Show(ShopType::kSpirit); }
  void TabGoldButtonSelector() { shop_.Show(ShopType::kGold); }
  void ExitBtnSelector();

  // Commands posted when the player answers the gold question or the shortage box.
  ShopPages shop_{UiCommandType::kBuyGold, UiCommandType::kOpenSpiritStoneShop};
  Ref<engine::TextLabel> refundNotice_;
};
