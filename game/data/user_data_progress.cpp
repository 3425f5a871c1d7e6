#include "game/data/user_data.h"

void UserData::UpdateStageData() {}

void UserData::UpdateStageFriendsData() {}

void UserData::UpdateAdviceRewardData() {}

void UserData::UpdateRuneData() {}

void UserData::UpdateRuneMissionList() {}

int UserData::GetStageClearGrade(int) const {
  return 0;
}

int UserData::GetCurrentStageNo() const {
  return 0;
}

int UserData::GetTodayBattleTryCount() const {
  return 0;
}

bool UserData::GetTodayBattleClear() const {
  return false;
}

bool UserData::IsReceivedAdviceGift() const {
  return false;
}

int UserData::GetAdviceGiftNo() const {
  return 0;
}

int UserData::GetRuneData(const std::string&, const std::string&) const {
  return 0;
}
