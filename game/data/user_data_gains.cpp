#include "game/data/user_data.h"

void UserData::FindAsset(Modifier, std::vector<Asset>&) const {}

void UserData::GetSummonGachaResult(std::vector<Asset>&, Modifier) const {}

void UserData::GetQuestRewardNewCardList(std::vector<Asset>&) const {}

void UserData::GetNewMagicStoneFromGift(std::vector<Asset>&, Modifier) const {}

void UserData::AcquireNewBitChangeCardFromGift(std::vector<NewCardData>&) const {}

void UserData::GetAcquiredNewCard(std::vector<NewCardData>&, Modifier) const {}

bool UserData::IsSpiritChangeMagicStone(int) const {
  return false;
}
