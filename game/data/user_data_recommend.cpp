#include "game/data/user_data.h"

float UserData::GetRecommendCardSet(int&, CardGrade&, int&, CardGrade&, int&, CardGrade&) const {
  return 0;
}

void UserData::InitRecommendSet() {}

void UserData::CheckBestRecommendSet(bool) {}

void UserData::ConfirmNewRecommendSet() {}

bool UserData::IsExistNewRecommendSet() const {
  return false;
}
