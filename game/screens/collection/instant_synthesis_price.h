#pragma once

#include "game/ui/price.h"

// What it costs to finish a synthesis at once: gold, which doubles each time within a while, or spirit
// stones, of which it takes one more each time.

// For the cards of this grade, when so many were finished at once within the while.
Price GetInstantSynthesisPrice(CardGrade grade, int step);
std::string GetInstantSynthesisPriceText(CardGrade grade, int step);  // "" when it costs nothing
