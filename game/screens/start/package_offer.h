#pragma once

#include <map>
#include <set>
#include <vector>

#include "game/data/data_records.h"

// The packages by the number of their shop.
using PackageShops = std::map<int, std::vector<PackageShopItem>>;
inline constexpr int kNoPackageShop = -1;

// The last shop that still has something to sell.
int GetLastOpenPackageShopNo(const PackageShops& shops);
// The shop to offer now: first one that the player has never seen, else once a day the last one. The last
// offer's time is 0 when there was none.
int GetShowPackageShopNo(const PackageShops& shops, const std::set<int>& seen, int lastOfferTime, int now);
