#include "game/screens/shop/event_shop_ui.h"
#include "game/screens/shop/item_button_ui.h"
#include "game/screens/shop/item_page_ui.h"
#include "game/screens/shop/select_use_item_page_ui.h"
#include "game/screens/shop/shop_buy_page_ui.h"
#include "game/screens/shop/shop_item_button_ui.h"
#include "game/ui/ui_registry.h"

void RegisterShopScreens() {
  UiRegistry& registry = UiRegistry::Get();
  registry.AddScreen<ShopBuyPageUi>("ShopBuyPageUi", UiId::kShopBuyPageUi);
  registry.AddScreen<EventShopUi>("EventShopUi", UiId::kEventShopUi);
  registry.AddScreen<ItemPageUi>("ItemPageUi", UiId::kItemPageUi);
  registry.AddScreen<SelectUseItemPageUi>("SelectUseItemPageUi", UiId::kSelectUseItemPageUi);
  registry.AddWidget<ItemButtonUi>("ItemButtonUi");
  registry.AddWidget<SelectUseCrystalCardSmallBtnListUi>("SelectUseCrystalCardSmallBtnList");
  registry.AddWidget<ShopItemButtonUi>("ShopItemButtonUi");
}
