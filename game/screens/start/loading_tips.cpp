/*
 * Draws random numbers and draws again when one was already shown.
 */
#include "game/screens/start/loading_tips.h"

#include <algorithm>
#include <cstdlib>

int LoadingTips::Next() {
  // Once all highest_ + 1 numbers are used, the loop below could not end.
  if (static_cast<int>(shown_.size()) > highest_) shown_.clear();
  int number;
  do {
    number = lrand48() % (highest_ + 1);
  } while (std::find(shown_.begin(), shown_.end(), number) != shown_.end());
  shown_.push_back(number);
  return number;
}
