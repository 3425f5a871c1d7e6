#include "game/data/user_data.h"

void UserData::UpdateCardRandomData() {}

const std::vector<int>& UserData::GetRandomCardList(CardType) const {
  static const std::vector<int> none;
  return none;
}

int UserData::GetRandomCardTotalCount() const {
  return 0;
}

bool UserData::IsRandomCardSatisfy() const {
  return false;
}

bool UserData::IsRandomCardSelectOverCost(const std::array<std::vector<int>, 3>&) const {
  return false;
}

bool UserData::IsRandomCardSelectOverCost() const {
  return false;
}

void UserData::GetRandomCardSet(CardSlotData&) const {}

void UserData::SetRandomCardCombinationEffectData(const CardCombinationEffectData&) {}
