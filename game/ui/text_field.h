#pragma once

#include "engine/input/edit_box.h"

// A line into which the player types a name or a code, for the light frame that the layout draws around it.
Ref<engine::EditBox> MakeTextField(int maximumLength);
