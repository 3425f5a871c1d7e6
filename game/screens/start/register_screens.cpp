#include "game/ui/ui_registry.h"

void RegisterStartScreens() {}
