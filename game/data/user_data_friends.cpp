#include "game/data/user_data.h"

void UserData::UpdateFriendUserIdList() {}

void UserData::UpdateFriendshipRequestUserIdList() {}

void UserData::UpdateCapIncreaseRank() {}

void UserData::UpdateCapIncreaseFriendCount() {}

int UserData::GetFriendshipRequestNo(const std::string&) const {
  return 0;
}

int UserData::GetGameFriendInfoNo(const std::string&) const {
  return 0;
}

int UserData::GetGameFriendInfoMakeTime(const std::string&) const {
  return 0;
}

bool UserData::IsInGameFriend(const std::string&) const {
  return false;
}

int UserData::GetLastHireTime(const std::string&) const {
  return 0;
}

int UserData::GetSendKakaoGiftTime(const std::string&) const {
  return 0;
}

bool UserData::IsExsitEmptyFriendSlot() const {
  return false;
}
