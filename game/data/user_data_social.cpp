#include "game/data/user_data.h"

bool UserData::GetRecvKakaoGiftOpt() const {
  return false;
}

bool UserData::GetRecvKakaoMessageOpt() const {
  return false;
}

bool UserData::IsSubscribeBossPush() const {
  return false;
}

bool UserData::GetUseRandomCard() const {
  return false;
}

bool UserData::IsDirtyKakaoGiftOpt() const {
  return false;
}

bool UserData::IsDirtyKakaoMessageOpt() const {
  return false;
}

bool UserData::IsDirtyBossPush() const {
  return false;
}

bool UserData::IsDirtyUseRandomCard() const {
  return false;
}

bool UserData::CanSendInviteMessage(const std::string&) const {
  return false;
}

void UserData::GetFriendInviteData(int&, int&) const {}

void UserData::CheckKakaoInviteReward() {}

void UserData::CheckReturnUserInviteReward() {}

int UserData::GetReturnUserInviteCount() const {
  return 0;
}

int UserData::GetSendKakaoReturnUserInviteTime(const std::string&) const {
  return 0;
}

bool UserData::CanSendReturnInviteMessage(const std::string&) const {
  return false;
}

bool UserData::IsReturningUser(const std::string&) const {
  return false;
}

int UserData::GetAttendanceRewardDay() const {
  return 0;
}

int UserData::GetAttendanceType() const {
  return 0;
}
