#include "game/data/user_data.h"

void UserData::UpdateWeeklyLeagueTopRankList() {}

void UserData::UpdateWeeklyLeagueInsaneTopRankData() {}

void UserData::UpdateWeeklyScoreInsaneData() {}

void UserData::UpdateWeeklyScoreCardData() {}

const WeeklyScoreInsaneData* UserData::GetWeeklyInsaneData(NormalBattleType) const {
  return nullptr;
}

const WeeklyScoreCardData* UserData::GetWeeklyScoreInsaneCardData(WeeklyLeagueType, NormalBattleType,
                                                                  CardSlotType) const {
  return nullptr;
}

WeeklyLeagueType UserData::GetWeeklyLeagueType() const {
  return 0;
}

WeeklyLeagueType UserData::GetLastWeeklyLeagueType() const {
  return 0;
}

int UserData::GetWeeklyId() const {
  return 0;
}

int UserData::GetCurrentWeekScore(int) const {
  return 0;
}

int UserData::GetBestScore(int) const {
  return 0;
}
