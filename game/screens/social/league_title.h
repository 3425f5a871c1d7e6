#pragma once

#include "engine/draw/sprite.h"
#include "game/data/game_types.h"

// The league's shield with its name, in the player's language.
void ShowLeagueTitle(const Ref<engine::Sprite>& sprite, WeeklyLeagueType league);
