#include "game/data/user_data.h"

void UserData::MakeCardCombinationDataList() {}

void UserData::ClearCombinationDataList() {}

void UserData::UpdateCardCombinationDataList() {}

void UserData::CheckAchieveCardCombination() {}

const std::vector<const CardCombinationData*>& UserData::GetCurrentCardCombinationDataList() const {
  static const std::vector<const CardCombinationData*> none;
  return none;
}

const std::vector<const CardCombinationData*>& UserData::GetCardCombinationDataList(CombinationSortingType) {
  static const std::vector<const CardCombinationData*> none;
  return none;
}

const CardCombinationData* UserData::FindCombinationData(int) const {
  return nullptr;
}

bool UserData::IsEanbleCardCombination(int) const {
  return false;
}

bool UserData::IsUnlockRankCombination(int) const {
  return false;
}

int UserData::GetCombinationSvNo(int) const {
  return 0;
}

bool UserData::HasNewCombination() const {
  return false;
}

void UserData::LoadSpiritCombinationSlotData() {}

void UserData::UpdateCardCombinationSlotList() {}

const std::map<int, SpiritCombinationSlotData>& UserData::GetSpiritCombinationSlotDataList() const {
  static const std::map<int, SpiritCombinationSlotData> none;
  return none;
}

void UserData::UpdateCombinationEffectData() {}

void UserData::GetCardCombinationEffectDataByCardSlotDat(CardCombinationEffectData&,
                                                         const CardSlotData&) const {}

int UserData::GetCardCombinationEffectAttackPoint(CardType, int, CardGrade) const {
  return 0;
}

bool UserData::IsCardCombinationEffectUnlimitedCost() const {
  return false;
}

int UserData::GetLevelUpByCost(int) const {
  return 0;
}
