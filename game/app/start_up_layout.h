#pragma once

#include <string>

#include "game/ui/base_ui.h"

// Reads a screen of the scenes before the lobby, which know no screen manager yet. There are two layouts of
// each, for wide and for tall windows. None when it can't be made.
Ref<BaseUi> ReadStartUpLayout(const std::string& name, Ref<engine::TimelineManager>* timeline = nullptr);
// The start-up's message box has one layout for all windows.
Ref<BaseUi> ReadStartUpMessageBox();

// Hides the screen and takes it out of its scene for good.
void RemoveStartUpScreen(Ref<BaseUi>& screen);
