/*
 * Picks a package shop by its number, from a map that is sorted by that number, so "first" means
 * the lowest and "last" the highest. A shop counts as open while at least one of its packages
 * isn't sold out. The functions keep no state: the caller brings what was seen, offered and shown
 * before.
 */
#include "game/screens/shop/package_choice.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace {

// A shop with an empty list isn't open either, as there is nothing to find in it.
bool IsOpen(const std::vector<PackageShopItem>& items) {
  return std::any_of(items.begin(), items.end(), [](const PackageShopItem& item) { return !item.soldOut; });
}

// The year doesn't count.
bool IsSameDay(int a, int b) {
  return engine::GetLocalDay(a).dayOfYear == engine::GetLocalDay(b).dayOfYear;
}

int GetFirstShopNo(const PackageShops& shops) {
  return shops.empty() ? kNoPackageShop : shops.begin()->first;
}

}  // namespace

// -- Offers

int GetLastOpenPackageShopNo(const PackageShops& shops) {
  const auto last =
      std::find_if(shops.rbegin(), shops.rend(), [](const auto& shop) { return IsOpen(shop.second); });
  return last == shops.rend() ? kNoPackageShop : last->first;
}

// An unseen open shop goes out even if another was offered today. With shops 1 (seen), 3 (sold
// out) and 5 (unseen) the answer is 5; once 5 is seen too, it comes back only if nothing was
// offered today.
int GetShowPackageShopNo(const PackageShops& shops, const std::set<int>& seen, int lastOfferTime, int now) {
  for (const auto& [no, items] : shops) {
    if (IsOpen(items) && !seen.contains(no)) return no;
  }
  const bool offeredToday = lastOfferTime > 0 && IsSameDay(lastOfferTime, now);
  return offeredToday ? kNoPackageShop : GetLastOpenPackageShopNo(shops);
}

// -- Paging

int GetStartViewPackageShopNo(const PackageShops& shops, int shownNo) {
  const auto shown = shops.find(shownNo);
  if (shown != shops.end() && IsOpen(shown->second)) return shownNo;
  const auto open =
      std::find_if(shops.begin(), shops.end(), [](const auto& shop) { return IsOpen(shop.second); });
  return open == shops.end() ? GetFirstShopNo(shops) : open->first;
}

// Sold out shops aren't skipped. With 2, 5 and 9, after 5 comes 9 and after 9 comes 2; a number
// that isn't there, such as 4, also leads to 2.
int GetNextViewPackageShopNo(const PackageShops& shops, int shopNo) {
  const auto shown = shops.find(shopNo);
  const auto next = shown == shops.end() ? shown : std::next(shown);
  return next == shops.end() ? GetFirstShopNo(shops) : next->first;
}

const PackageShopItem* FindPackage(const PackageShops& shops, int shopNo, int banner) {
  const auto shop = shops.find(shopNo);
  // Banner 1 is element 0. The pointer leads into the caller's map and lasts no longer than that
  // entry.
  const bool exists = shop != shops.end() && banner >= 1 && banner <= static_cast<int>(shop->second.size());
  return exists ? &shop->second[banner - 1] : nullptr;
}
