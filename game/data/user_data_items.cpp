#include "game/data/user_data.h"

void UserData::UpdateItemDataList() {}

int UserData::GetItemQuantity(int) const {
  return 0;
}

int UserData::GetItemQuantity(const std::string&) const {
  return 0;
}

int UserData::GetItemSvNo(int) const {
  return 0;
}

int UserData::GetItemSvNo(ItemCategory) const {
  return 0;
}

int UserData::GetItemSvNo(const std::string&) const {
  return 0;
}

int UserData::GetGeneratedItemDbNo() const {
  return 0;
}

void UserData::GetUsedItemList(std::vector<int>&) const {}

void UserData::GetBuyedItemList(std::vector<int>&) const {}
