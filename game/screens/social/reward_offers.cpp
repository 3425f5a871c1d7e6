/*
 * Lists what the player may choose from for one gift. The gift leads to a row that names a kind
 * and a group; the rows of that group become offers, without those that are disabled, and are
 * sorted by element.
 */
#include "game/screens/social/reward_offers.h"

#include <algorithm>
#include <string>

#include "game/app/util_convert.h"
#include "game/app/util_game.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

std::vector<RewardOffer> GetRewardOffers(int giftNo) {
  const auto& gifts = Me().GetGiftDataList();
  const auto gift = gifts.find(giftNo);
  // An unknown gift, or one that leaves no choice, gives an empty list.
  if (gift == gifts.end() || gift->second.assetType != AssetType::kSelectiveItem) return {};
  const auto read = [&](const char* field) {
    return ClientDb::GetDBAttribute("selective_item", gift->second.assetIdx, field).ToString();
  };
  const bool areCards = read("asset_type") == "card";
  const std::string group = read("asset_group_list");

  std::vector<RewardOffer> offers;
  for (const DBRow& row : ClientDb::GetRows("selective_asset")) {
    if (row["group_name"].ToString() != group) continue;
    RewardOffer offer = {
        .no = row.GetNo(), .assetNo = row["asset_no"].ToInt(), .grade = row["asset_grade"].ToInt()};
    // Cards and magic stones are looked up by different functions, so areCards must decide here
    // and again for the element.
    if (areCards ? LobbyContext::IsDisableCard(offer.assetNo)
                 : LobbyContext::IsDisableMagicStone(offer.assetNo))
      continue;
    offer.element =
        areCards ? Util::ToCardType(offer.assetNo)
                 : Util::ToMagicStoneType(ClientDb::GetDBAttribute("magic_stone_total", "idx",
                                                                   std::to_string(offer.assetNo), "type")
                                              .ToString());
    offers.push_back(offer);
  }
  // The stable sort keeps the table's order among offers of the same element.
  std::stable_sort(offers.begin(), offers.end(),
                   [](const RewardOffer& a, const RewardOffer& b) { return a.element < b.element; });
  return offers;
}
