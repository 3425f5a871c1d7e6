#pragma once

#include "server/rules/goods.h"

namespace loopback {

ItemCategory CategoryOf(const ContentRow& item);

// Of one; what has two prices costs gold.
Price PriceOfItem(const ContentRow& item);

// Cap increases of the player take effect when they are bought and are never owned.
bool IsUsedAtOnce(const ContentRow& item);
void UseAtOnce(Call& call, const ContentRow& item);

}  // namespace loopback
