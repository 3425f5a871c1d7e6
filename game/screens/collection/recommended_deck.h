#pragma once

#include <optional>

#include "game/data/data_records.h"

// What the game would do with the player's deck.

// Fills the empty slots as well as the cost allows; none when no such deck exists.
std::optional<CardSlotData> RecommendDeck(const CardSlotData& given);
CardSlotData GetOwnDeck();
// Whether the recommended deck is worth more than the player's own, or his costs too much.
bool IsBetterThanOwnDeck(const CardSlotData& recommended);
