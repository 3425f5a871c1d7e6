#include "game/data/user_data.h"

void UserData::UpdateRoundGachaInfo() {}

void UserData::UpdateGachaDiscountState() {}

int UserData::GetTodayGachaCount() const {
  return 0;
}

int UserData::GetTodayGachaResultSlotNo(Modifier) const {
  return 0;
}

int UserData::GetGachaDiscountLevel() const {
  return 0;
}

int UserData::GetRemainDiscountTime() const {
  return 0;
}
