#pragma once

#include <map>
#include <set>
#include <vector>

#include "game/data/data_records.h"

// Which of the package shops the player sees: when the home page offers one, and while he pages through them.

// The packages by the number of their shop.
using PackageShops = std::map<int, std::vector<PackageShopItem>>;
inline constexpr int kNoPackageShop = -1;
// When the player last saw them, and the wheel beside them; kept on the device for each user.
inline constexpr const char* kPackageShopSeenTime = "time_data_for_package_shop";
inline constexpr const char* kTodayGachaSeenTime = "time_data_for_today_gacha";

// The last shop that still has something to sell.
int GetLastOpenPackageShopNo(const PackageShops& shops);
// The shop to offer now: first one that the player has never seen, else once a day the last one. The last
// offer's time is 0 when there was none.
int GetShowPackageShopNo(const PackageShops& shops, const std::set<int>& seen, int lastOfferTime, int now);

// The shop to begin with: the one that was shown last if it still sells something, else the first that does,
// else the first.
int GetStartViewPackageShopNo(const PackageShops& shops, int shownNo);
// The one after it; behind the last comes the first.
int GetNextViewPackageShopNo(const PackageShops& shops, int shopNo);
// The package on a banner, counted from 1; none when it has gone.
const PackageShopItem* FindPackage(const PackageShops& shops, int shopNo, int banner);
