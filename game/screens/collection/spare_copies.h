#pragma once

#include "game/data/data_records.h"

// How many copies of a grade the player can give away: all but the one that is in his deck.
int CountSpareCopies(const CardData& card, CardGrade grade);
// Whether there is anybody of that grade whom he can give away.
bool HasSpareCopies(CardGrade grade);
