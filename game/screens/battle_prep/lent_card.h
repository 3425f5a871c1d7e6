#pragma once

#include "game/screens/collection/small_card_button_ui.h"

// The tile shows the card that this friend, or the built-in one, lends for a battle: that of tomorrow's
// element.
void ShowLentCard(const Ref<SmallCardButtonUi>& tile, const std::string& userId);
