/*
 * Keeps amounts of held gold by key and adds them up.
 */
#include "game/screens/start/held_gold.h"

void HeldGold::Sync(SyncGoldType type, const std::string& key, int amount) {
  // A new key starts from 0.
  if (type == SyncGoldType::kHold) amounts_[key] += amount;
  // Releasing an unknown key changes nothing.
  if (type == SyncGoldType::kRelease) amounts_.erase(key);
}

int HeldGold::GetSum() const {
  int sum = 0;
  for (const auto& [key, amount] : amounts_) sum += amount;
  return sum;
}
