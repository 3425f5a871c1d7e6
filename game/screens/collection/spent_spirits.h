#pragma once

#include "game/data/data_records.h"

// Tells the server which marks and lists have lost their meaning now that these two cards of a grade are
// spent: spirits of whom no copy is left leave the random deck, and nobody is told of a promotion any more
// for which the copies may be missing.
void ForgetSpentSpirits(const SlotData& cards, CardGrade grade);
