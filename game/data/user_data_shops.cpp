#include "game/data/user_data.h"

void UserData::UpdatePackageShopItemList() {}

void UserData::UpdateBlackMarketFixedSpiritSummonsInfo() {}

void UserData::UpdateBlackMarketFixedMagicStoneSummonsInfo() {}

void UserData::UpdateDiscountSaleItemList() {}

void UserData::LoadSeePackageShopNoList() {}

void UserData::SaveSeePackageShopNoList() const {}

bool UserData::AddSeePackageShopNo(int) {
  return false;
}

const DiscountSaleItemData& UserData::GetDiscountSaleItemData() {
  static const DiscountSaleItemData none;
  return none;
}

AdviceRewardType UserData::GetBlackMarketRewardType() const {
  return {};
}

int UserData::GetBlackMarketOpenCount(BlackMarketSummonType) {
  return 0;
}

int UserData::GetBlackMarketCloseTime(BlackMarketSummonType) {
  return 0;
}
