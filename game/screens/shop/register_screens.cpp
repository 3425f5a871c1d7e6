#include "game/screens/shop/item_button_ui.h"
#include "game/screens/shop/shop_item_button_ui.h"
#include "game/ui/ui_registry.h"

void RegisterShopScreens() {
  UiRegistry::Get().AddWidget<ItemButtonUi>("ItemButtonUi");
  UiRegistry::Get().AddWidget<ShopItemButtonUi>("ShopItemButtonUi");
}
