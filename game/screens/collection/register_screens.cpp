#include "game/screens/collection/card_big_button_ui.h"
#include "game/ui/ui_registry.h"

void RegisterCollectionScreens() {
  UiRegistry::Get().AddWidget<CardBigButtonUi>("CardBigButtonUi");
}
