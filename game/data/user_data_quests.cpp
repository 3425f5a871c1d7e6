#include "game/data/user_data.h"

void UserData::UpdateQuestDataList() {}

void UserData::GetCompletedQuestList(std::vector<int>&) const {}

void UserData::SetCompletedQuestList(const std::vector<int>&) {}

void UserData::GetCompletedLobbyQuestList(std::vector<int>&) const {}

void UserData::SetCompletedLobbyQuestList(const std::vector<int>&) {}

int UserData::GetScoreAchiveTotalScore(ScoreAchiveIdentifier) const {
  return 0;
}

bool UserData::FillScoreDataFromScoreArchive(ScoreAchiveIdentifier, BattleScoreData&) const {
  return false;
}

float UserData::GetScoreBonusByRank() const {
  return 0;
}

bool UserData::ExistReviewRewardRecord() const {
  return false;
}
