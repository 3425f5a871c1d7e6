/*
 * Keeps the owned item counts and tells which items the last reply used up or added.
 * UpdateItemDataList fills the cached items_, while the quantity and number lookups read
 * "tbl_item" directly and so do not depend on it. Item ids and categories are first turned into
 * database numbers.
 */
#include "game/data/client_db.h"
#include "game/data/user_data.h"

void UserData::UpdateItemDataList() {
  // Entries are zeroed and not erased, so an item whose row is gone stays known with a count of 0
  // and its last buy time.
  for (auto& [idx, item] : items_.owned) item.count = 0;  // unless a live row says otherwise
  for (const auto& [key, row] : Rows("tbl_item")) {
    if (!row.IsLive()) continue;
    const int idx = row.GetInt("idx");
    items_.owned[idx] = {.idx = idx, .count = row.GetInt("cnt"), .lastBuyTime = row.GetInt("last_buy_time")};
  }
}

int UserData::GetItemQuantity(int itemIdx) const {
  int quantity = 0;
  for (const auto& [key, row] : Rows("tbl_item")) {
    // Assigns and does not add: if several live rows had the same idx, the last one would count.
    // Without a live row the quantity is 0.
    if (row.IsLive() && row.GetInt("idx") == itemIdx) quantity = row.GetInt("cnt");
  }
  return quantity;
}

int UserData::GetItemQuantity(const std::string& itemId) const {
  return GetItemQuantity(ClientDb::ToNo("item", itemId));
}

// Translates the item's database number into the "no" of its live row; -1 if it has none.
int UserData::GetItemSvNo(int itemIdx) const {
  const Table* items = GetTable("tbl_item");
  const Record* row = items ? items->FindRecord("idx", itemIdx) : nullptr;
  return row ? row->GetInt("no") : -1;
}

int UserData::GetItemSvNo(ItemCategory category) const {
  return GetItemSvNo(ClientDb::GetItemDbNo(category));
}
int UserData::GetItemSvNo(const std::string& itemId) const {
  return GetItemSvNo(ClientDb::ToNo("item", itemId));
}

// -- What the last reply changed

int UserData::GetGeneratedItemDbNo() const {
  std::vector<int> gained;
  GetBuyedItemList(gained);
  return gained.empty() ? -1 : gained.front();
}

void UserData::GetUsedItemList(std::vector<int>& out) const {
  for (const auto& [key, row] : Rows("tbl_item")) {
    const Value* count = row.GetValue("cnt");
    // No modifier is given, so the change is not tied to one operation. A count written with the
    // same value appears neither here nor among the gains.
    if (count->IsDirty() && count->GetInt() < count->GetPrevInt()) out.push_back(row.GetInt("idx"));
  }
}

void UserData::GetBuyedItemList(std::vector<int>& out) const {
  for (const auto& [key, row] : Rows("tbl_item")) {
    const Value* count = row.GetValue("cnt");
    if (count->IsDirty() && count->GetInt() > count->GetPrevInt()) out.push_back(row.GetInt("idx"));
  }
}
