/*
 * Copies the rows of the shop tables into shops_, from which the getters then answer. The getters
 * don't look at the tables, so an Update method has to run after its table has changed, or they go
 * on showing the earlier offer. Which package shops the player has seen is kept apart from the
 * server's tables, as a JSON list in the local data: load it first, add to it in memory, then save
 * it.
 */
#include <rapidjson/document.h>

#include "game/app/common_context.h"
#include "game/app/util_json.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"

namespace {

// Names the stored list on the device, so changing it would lose what players have already seen.
constexpr const char* kSeenShopsKey = "see_package_shop_no_list";

// The black market tables share these four columns, though at different positions: daily_id is the
// ninth in tbl_bm_selective and the thirteenth in tbl_bm_special. Reading by name makes one
// function fit them all.
void ReadTimes(const UserData::Record& row, BlackMarketOffer& offer) {
  offer.dailyId = row.GetInt("daily_id");
  offer.openCount = row.GetInt("open_count");
  offer.startTime = row.GetInt("start_time");
  offer.endTime = row.GetInt("end_time");
}

}  // namespace

// -- Packages

void UserData::UpdatePackageShopItemList() {
  // The list is rebuilt from nothing, so items whose rows are gone disappear as well.
  shops_.packages.clear();
  for (const auto& [key, row] : Rows("tbl_package_shop_item")) {
    if (!row.IsLive()) continue;
    int shopNo = row.GetInt("package_shop_no");
    // Items are grouped by their shop, and the first item of a shop creates its group. Within a
    // group they follow the order of the row keys.
    shops_.packages[shopNo].push_back({row.GetInt("no"), row.GetInt("idx"), row.GetBool("sold_out"), shopNo});
  }
}

void UserData::LoadSeePackageShopNoList() {
  // Cleared before anything can fail, so a missing or unreadable list leaves nothing marked as
  // seen.
  shops_.seenPackageShops.clear();
  UserLocalData* local = CommonContext::GetUserLocalData();
  rapidjson::Document list;
  if (!local || !Util::ParseJson(local->GetStringForKey(kSeenShopsKey, ""), list) || !list.IsArray()) {
    return;
  }
  for (const rapidjson::Value& entry : list.GetArray()) {
    // The expected form is [{"shop_no": 12}]. Each step guards the next, since RapidJSON asserts
    // on a missing member or a wrong type. An entry that doesn't fit is skipped and the others
    // still count.
    if (entry.IsObject() && entry.HasMember("shop_no") && entry["shop_no"].IsInt()) {
      shops_.seenPackageShops.insert(entry["shop_no"].GetInt());
    }
  }
}

// Writes the whole set over the stored list, so LoadSeePackageShopNoList has to have run before,
// or earlier entries are lost.
void UserData::SaveSeePackageShopNoList() const {
  UserLocalData* local = CommonContext::GetUserLocalData();
  if (!local) return;
  rapidjson::Document list(rapidjson::kArrayType);
  for (int no : shops_.seenPackageShops) {
    rapidjson::Value entry(rapidjson::kObjectType);
    entry.AddMember("shop_no", no, list.GetAllocator());
    // PushBack moves the entry into the list, and both use the list's allocator, so the memory
    // lives as long as the document.
    list.PushBack(entry, list.GetAllocator());
  }
  local->SetStringForKey(kSeenShopsKey, Util::ToPrettyJson(list));
  local->Flush();
}

// True only the first time a shop is added. Nothing is stored until SaveSeePackageShopNoList is
// called.
bool UserData::AddSeePackageShopNo(int shopNo) {
  return shops_.seenPackageShops.insert(shopNo).second;
}

// -- The black market

void UserData::UpdateBlackMarketFixedSpiritSummonsInfo() {
  shops_.cards.Init();
  // Takes the live row with the lowest key, whereas the sale below uses SingleRow, which takes the
  // highest.
  const Record* row = FirstRow("tbl_bm_selective");
  if (!row) return;
  ReadTimes(*row, shops_.cards);
  shops_.cards.resetCount = row->GetInt("reset_count");
  shops_.cards.buyCount = row->GetInt("buy_count");
  shops_.cards.cards = {{row->GetInt("card_idx_1"), row->GetInt("card_grade_1")},
                        {row->GetInt("card_idx_2"), row->GetInt("card_grade_2")},
                        {row->GetInt("card_idx_3"), row->GetInt("card_grade_3")}};
}

void UserData::UpdateBlackMarketFixedMagicStoneSummonsInfo() {
  shops_.magicStones.Init();
  const Record* row = FirstRow("tbl_bm_magicstone");
  if (!row) return;
  ReadTimes(*row, shops_.magicStones);
  shops_.magicStones.resetCount = row->GetInt("reset_count");
  shops_.magicStones.buyCount = row->GetInt("buy_count");
  auto grade = [row](const char* field) { return static_cast<MagicStoneRankType>(row->GetInt(field)); };
  shops_.magicStones.magicStones = {{row->GetInt("magicstone_idx_1"), grade("magicstone_grade_1")},
                                    {row->GetInt("magicstone_idx_2"), grade("magicstone_grade_2")},
                                    {row->GetInt("magicstone_idx_3"), grade("magicstone_grade_3")}};
}

void UserData::UpdateDiscountSaleItemList() {
  shops_.sale.Init();
  const Record* row = SingleRow("tbl_bm_special");
  if (!row) return;
  // Builds the column names, item_idx_1 with item_count_1 up to item_idx_6 with item_count_6, so
  // the order of the items is that of the columns.
  for (const char* number : {"1", "2", "3", "4", "5", "6"}) {
    shops_.sale.items.push_back(
        {row->GetInt(std::string("item_idx_") + number), row->GetInt(std::string("item_count_") + number)});
  }
  ReadTimes(*row, shops_.sale);
  shops_.sale.priceType = row->GetInt("price_type");
}

// Not const, because it stores the usual items in shops_.sale when there are none. Only the items
// are filled in; times and open count stay as they are.
const DiscountSaleItemData& UserData::GetDiscountSaleItemData() {
  // Until the server has named an offer, the shop shows what it usually has.
  if (shops_.sale.items.empty()) shops_.sale.items = {{7, 10}, {8, 5}, {9, 5}, {1, 0}, {2, 5}, {0, 0}};
  return shops_.sale;
}

// Picks the offer that started last. With starts of 900, 500 and 700 for cards, stones and sale it
// is kCard. The comparisons are strict, so a tie for the latest start, or no offer at all with
// equal starts, gives kNone.
AdviceRewardType UserData::GetBlackMarketRewardType() const {
  const int cards = shops_.cards.startTime, stones = shops_.magicStones.startTime,
            sale = shops_.sale.startTime;
  if (cards > stones && cards > sale) return AdviceRewardType::kCard;
  if (stones > cards && stones > sale) return AdviceRewardType::kMagicStone;
  if (sale > cards && sale > stones) return AdviceRewardType::kSpecial;
  return AdviceRewardType::kNone;
}

int UserData::GetBlackMarketOpenCount(BlackMarketSummonType type) {
  switch (type) {
    case BlackMarketSummonType::kCard: return shops_.cards.openCount;
    case BlackMarketSummonType::kMagicStone: return shops_.magicStones.openCount;
    case BlackMarketSummonType::kSpecial: return GetDiscountSaleItemData().openCount;
    default: return 0;
  }
}

int UserData::GetBlackMarketCloseTime(BlackMarketSummonType type) {
  switch (type) {
    case BlackMarketSummonType::kCard: return shops_.cards.endTime;
    case BlackMarketSummonType::kMagicStone: return shops_.magicStones.endTime;
    case BlackMarketSummonType::kSpecial: return GetDiscountSaleItemData().endTime;
    default: return 0;
  }
}
