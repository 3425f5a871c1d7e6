#include "game/data/user_data.h"

void UserData::UpdateMailDataList() {}

void UserData::UpdateGiftDataList() {}
