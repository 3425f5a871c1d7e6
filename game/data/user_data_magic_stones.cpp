#include "game/data/user_data.h"

void UserData::UpdateMagicStone() {}

void UserData::UpdateMagicStoneSummon() {}

const MagicStoneData* UserData::GetMagicStoneData(int) const {
  return nullptr;
}

int UserData::GetMagicStoneNo(int) const {
  return 0;
}
