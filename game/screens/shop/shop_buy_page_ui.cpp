/*
 * Puts the pages for spirit stones and gold on a screen of their own and leaves their rows, tabs
 * and purchases to `shop_`. The screen binds the nodes, picks the page it was asked for and
 * becomes the active one; its rows are filled whenever it is shown.
 */
#include "game/screens/shop/shop_buy_page_ui.h"

#include "game/data/client_db.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void ShopBuyPageUi::Bind(LayoutBinder& layout) {
  using Self = ShopBuyPageUi;
  layout.Bind("spirit_page_wrapper_conn", shop_.spiritStones.page);
  layout.Bind("gold_page_wrapper_conn", shop_.gold.page);
  layout.Bind("tab_spirit_btn_conn", shop_.spiritStones.tab);
  layout.Bind("tab_gold_btn_conn", shop_.gold.tab);
  layout.BindAll("spirit_page_btn_conn", shop_.spiritStones.rows);
  layout.BindAll("gold_page_btn_conn", shop_.gold.rows);
  layout.Bind("refunds_label_conn", refundNotice_);
  layout.Handle("TabSpiritButtonSelector", this, &Self::TabSpiritButtonSelector);
  layout.Handle("TabGoldButtonSelector", this, &Self::TabGoldButtonSelector);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);

  layout.Hear(UiCommandType::kOpenShop, this, &Self::OnOpened);
  // The answer to a gold purchase goes straight to the pages, past this screen.
  layout.Hear(UiCommandType::kBuyGold, &shop_, &ShopPages::BuyAskedGold);
}

void ShopBuyPageUi::OnNodesLoaded() {
  shop_.Init();
  // Init comes after binding, as the pages' nodes exist only then.
  shop_.Show(ShopType::kSpirit);
  refundNotice_->SetCaption(ClientDb::GetCaption("refunds_warning"));
  Hide();
}

void ShopBuyPageUi::OnOpened(ShopType page) {
  // The page is chosen before the screen becomes active, so that it doesn't open on the tab used
  // last.
  shop_.Show(page);
  UiManager::Get()->SetActiveUi(GetUiId());
}

void ShopBuyPageUi::Show() {
  shop_.Fill();
  BaseUi::Show();
}

void ShopBuyPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
