#include "game/data/user_data.h"

int UserData::GetGold() const {
  return 0;
}

int UserData::GetSpiritStone() const {
  return 0;
}

int UserData::GetPremiumTicketCount() const {
  return 0;
}

int UserData::GetSummonPoint() const {
  return 0;
}

int UserData::GetMedal() const {
  return 0;
}

int UserData::GetStar() const {
  return 0;
}

int UserData::GetRank() const {
  return 0;
}

int UserData::GetExp() const {
  return 0;
}

int UserData::GetLastPlayTime() const {
  return 0;
}

int UserData::GetCompletedTutorialPhase() const {
  return 0;
}

const std::string& UserData::GetNickName() const {
  static const std::string none;
  return none;
}

void UserData::UpdatePlayerInfo() {}

int UserData::GetWingCount() const {
  return 0;
}

int UserData::GetWingRefreshTime() const {
  return 0;
}

int UserData::GetWingCountMax() const {
  return 0;
}

int UserData::GetCalculatedWingCount() const {
  return 0;
}

int UserData::GetInsaneWingCount() const {
  return 0;
}

int UserData::GetInsaneWingRefreshTime() const {
  return 0;
}

int UserData::GetCalculatedInsaneWingCount() const {
  return 0;
}

int UserData::GetStageWingCount() const {
  return 0;
}

int UserData::GetStageWingRefreshTime() const {
  return 0;
}

int UserData::GetCalcuatedStageWingCount() const {
  return 0;
}

int UserData::GetTodayWingRefillCount() const {
  return 0;
}

int UserData::GetGoldByModifier(Modifier) const {
  return 0;
}

int UserData::GetStarByModifier(Modifier) const {
  return 0;
}

bool UserData::IsExistRankupEvent() const {
  return false;
}

void UserData::GetPlayBattleResultGold(int&) const {}

void UserData::GetPlayBattleResult(int&, int&, int&, bool&, int&, BattlePlayType) const {}

int UserData::GetBeforeRankupAboutWingCountValue(int&, int&) const {
  return 0;
}

int UserData::GetSelectedCharacterIndex() const {
  return 0;
}

void UserData::UpdateHasCharacterIdxList() {}

bool UserData::IsOwnCharater(int) const {
  return false;
}

int UserData::GetCharacterSvNo(int) const {
  return 0;
}
