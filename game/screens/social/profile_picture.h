#pragma once

#include <string>

#include "engine/draw/sprite.h"

// From now on the sprite of a row or panel shows this platform friend's picture, in the sprite's own size.
// While the picture isn't on the device the default one stands there; it is fetched when the sprite is drawn,
// once for all who show it.
void ShowProfilePicture(const Ref<engine::Sprite>& sprite, const std::string& userId);
