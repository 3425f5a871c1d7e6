/*
 * Picks the package shop to offer from the shops' stock, the numbers already seen and the time of
 * the last offer. A shop counts as open while at least one of its items isn't sold out.
 */
#include "game/screens/start/package_offer.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace {

bool IsOpen(const std::vector<PackageShopItem>& items) {
  return std::any_of(items.begin(), items.end(), [](const PackageShopItem& item) { return !item.soldOut; });
}

// The year doesn't count.
bool IsSameDay(int a, int b) {
  return engine::GetLocalDay(a).dayOfYear == engine::GetLocalDay(b).dayOfYear;
}

}  // namespace

int GetLastOpenPackageShopNo(const PackageShops& shops) {
  const auto last =
      std::find_if(shops.rbegin(), shops.rend(), [](const auto& shop) { return IsOpen(shop.second); });
  return last == shops.rend() ? kNoPackageShop : last->first;
}

// With shops 3 and 5 open and only 3 seen, 5 is offered. Once both are seen, 5 is offered again,
// unless an offer was already made today.
int GetShowPackageShopNo(const PackageShops& shops, const std::set<int>& seen, int lastOfferTime, int now) {
  for (const auto& [no, items] : shops) {
    if (IsOpen(items) && !seen.contains(no)) return no;
  }
  const bool offeredToday = lastOfferTime > 0 && IsSameDay(lastOfferTime, now);
  return offeredToday ? kNoPackageShop : GetLastOpenPackageShopNo(shops);
}
