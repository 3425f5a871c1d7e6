#pragma once

#include <string>

#include "game/data/game_types.h"

// What cards eat: crystals while they are young, philosopher's stones later.
namespace CardFeeding {

float GetLevelFraction(int experience);  // how full the card's level is, 0 to 1
ItemCategory GetCategory(int itemNo);
// The highest level at which cards eat crystals.
int GetCrystalLevelMax();

// Whether the player's card takes more of the food, and if not, what stands in the way.
enum class Appetite { kHungry, kTooOldForCrystals, kFullyGrown, kAtOwnCap };
Appetite CheckAppetite(int cardNo, ItemCategory food);

// How many go at once out of `available`.
int GetMostAtOnce(int cardNo, int experience, int itemNo, int available);
// One more would carry the card past its cap, so that a part of it is lost.
bool IsWasteful(int cardNo, int experience, int itemNo);

}  // namespace CardFeeding
