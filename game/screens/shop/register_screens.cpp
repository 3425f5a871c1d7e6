#include "game/screens/shop/item_button_ui.h"
#include "game/ui/ui_registry.h"

void RegisterShopScreens() {
  UiRegistry::Get().AddWidget<ItemButtonUi>("ItemButtonUi");
}
