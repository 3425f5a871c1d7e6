#pragma once

#include <string>

#include "game/data/game_types.h"

// What it costs to finish a synthesis at once: gold, which doubles each time within a while, or spirit
// stones, of which it takes one more each time.
struct InstantSynthesisPrice {
  // For the cards of this grade, when so many were finished at once within the while.
  static InstantSynthesisPrice Get(CardGrade grade, int step);
  std::string ToText() const;  // "" when it costs nothing

  AssetType currency = AssetType::kNone;
  int amount = 0;
};
