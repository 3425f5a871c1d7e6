/*
 * Chooses the card that the built-in friend lends and keeps it, with the time of the last hire, in
 * the device's local record. LoadSystemFriendData has to come first, since it sets the user id
 * that loading, saving and drawing check. The list of cards that may be lent serves twice: a
 * stored card must still be in it, and a new one is drawn from it.
 */
#include "game/data/system_friend_card.h"

#include <algorithm>
#include <cstdlib>

#include "game/app/common_context.h"
#include "game/app/util_convert.h"
#include "game/app/util_json.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_local_data.h"

void SystemFriendCard::Init() {
  cardNo = -1;
  lastHireTime = 0;
}

bool SystemFriendCard::IsEnableSystemFirendCard() const {
  return LobbyContext::IsSystemFriend(userId);
}

void SystemFriendCard::LoadSystemFriendData() {
  userId = LobbyConst::Get().system_friend_caption_id;
  cardAttackPower = LobbyConst::Get().system_friend_card_attack_power;
  LoadSystemFriendCardData();
}

void SystemFriendCard::LoadSystemFriendCardData() {
  UserLocalData* local = CommonContext::GetUserLocalData();
  if (!IsEnableSystemFirendCard() || !local) return;
  // Clearing comes after the checks: without a local store the old values stay, while without a
  // stored record the card is -1 and the time 0.
  Init();
  const std::optional<rapidjson::Document> stored = local->GetRecordForKey(GetDataKey());
  if (!stored) return;
  cardNo = Util::GetJsonInt(*stored, "card_no", -1);
  lastHireTime = std::max(0, Util::GetJsonInt(*stored, "last_hire_time"));

  std::vector<int> list;
  GetSystemFriendCardList(list);
  // The list follows tomorrow's element, so a card stored earlier can drop out; the hire time is
  // kept even then.
  if (std::find(list.begin(), list.end(), cardNo) == list.end()) cardNo = -1;
}

void SystemFriendCard::SaveSystemFriendCardData() const {
  UserLocalData* local = CommonContext::GetUserLocalData();
  if (!IsEnableSystemFirendCard() || !local) return;
  rapidjson::Document record(rapidjson::kObjectType);
  record.AddMember("card_no", cardNo, record.GetAllocator());
  record.AddMember("last_hire_time", lastHireTime, record.GetAllocator());
  local->SetRecordForKey(GetDataKey(), record);
  local->Flush();
}

void SystemFriendCard::GetSystemFriendCardList(std::vector<int>& list) const {
  list.clear();
  const CardType tomorrow = LobbyContext::GetTomorrowCardType();
  const bool singleElementOnly = LobbyConst::Get().disable_system_friend_dual_card;
  for (const DBRow& row : ClientDb::GetRows("card")) {
    const int no = row.GetNo();
    if (row["is_test"].ToBool() || LobbyContext::IsDisableCard(no)) continue;
    if (Util::ToCardType(row["today_card_type"].ToString()) != tomorrow) continue;
    if (singleElementOnly && Util::ToCardType(row["type"].ToString()) != tomorrow) continue;
    list.push_back(no);
  }
}

bool SystemFriendCard::ResetSystemFriendCardData() {
  if (!IsEnableSystemFirendCard()) return false;
  std::vector<int> list;
  GetSystemFriendCardList(list);
  // The test for an empty list also prevents a remainder by zero. With 3 cards a draw of 7 gives 7
  // % 3 = 1, the second card.
  cardNo = list.empty() ? -1 : list[lrand48() % list.size()];
  if (list.empty()) return false;
  SaveSystemFriendCardData();
  return true;
}
