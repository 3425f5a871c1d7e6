#pragma once

#include "server/rules/goods.h"

namespace loopback {

// "category" of the table "item"
enum ItemCategory {
  kRandomBox = 2,
  kCrystal = 4,
  kPhilosopherStone = 5,
  kBossBox = 7,
  kBlackMarketScroll = 8,
  kCardLevelCap = 9,
  kPlayerRankCap = 10,
  kFriendCountCap = 11,
};

// The gold, spirit-stone and rune prices that a row names
Price PriceOf(const ContentRow& row);

// Cap increases of the player take effect when they are bought and are never owned.
bool IsUsedAtOnce(const ContentRow& item);
void UseAtOnce(Call& call, const ContentRow& item);

}  // namespace loopback
