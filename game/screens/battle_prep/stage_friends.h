#pragma once

#include <array>

#include "engine/draw/sprite.h"

// Fills the three places for friends who reached a stage; those without a friend are hidden.
void ShowStageFriends(int stageNo, const std::array<Ref<engine::Node>, 3>& places,
                      const std::array<Ref<engine::Sprite>, 3>& pictures);
