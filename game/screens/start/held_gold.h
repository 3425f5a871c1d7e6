#pragma once

#include <map>
#include <string>

#include "game/data/game_types.h"

// Gold that the player has but shall not see yet, because a screen still presents it.
class HeldGold {
 public:
  // A second amount under the same key adds to the first; the release frees them all.
  void Sync(SyncGoldType type, const std::string& key, int amount);
  int GetSum() const;

 private:
  std::map<std::string, int> amounts_;
};
