#include "game/data/user_data.h"

void UserData::UpdateCardDataMap() {}

const CardData* UserData::FindCardData(int) const {
  return nullptr;
}

const CardData* UserData::FindCardData(const std::string&) const {
  return nullptr;
}

std::vector<const CardData*> UserData::GetCardDataList(CardGrade) const {
  return {};
}

bool UserData::IsAcquiredCard(int, CardGrade) const {
  return false;
}

bool UserData::IsFirstAcquireCard(int, CardGrade, Modifier) const {
  return false;
}

bool UserData::HasNewCard() const {
  return false;
}

void UserData::GetNewCardList(std::vector<NewCardData>&) const {}

bool UserData::HasCardCanBePromoted() const {
  return false;
}

void UserData::GetCardCanBePromotedList(std::vector<NewCardData>&) const {}

bool UserData::CanBePromoted(int) const {
  return false;
}

void UserData::GetPromotedCardData(int&, CardGrade&) const {}

void UserData::GetCardGrade(int, CardGrade&) const {}

int UserData::GetCardExp(int) const {
  return 0;
}

int UserData::GetExpByUseCrystal(int) const {
  return 0;
}

int UserData::GetCapIncreaseByUseCrystal(int) const {
  return 0;
}

int UserData::GetCardNoFromDeck(CardType) const {
  return 0;
}

CardGrade UserData::GetCardGradeFromDeck(CardType) const {
  return 0;
}

void UserData::SetCardNoToDeck(CardType, int) {}

void UserData::SetCardGradeToDeck(CardType, CardGrade) {}

void UserData::LoadDeck() {}

bool UserData::IsDeckDirty() const {
  return false;
}

const CardData* UserData::GetCardDataFromDeck(CardType) const {
  return nullptr;
}

int UserData::ComputeDeckCost(CardType) const {
  return 0;
}

int UserData::GetEquippedCost() const {
  return 0;
}

int UserData::GetUserCost() const {
  return 0;
}

void UserData::UpdateCostUpQuantity() {}

int UserData::GetOriginalTotalCost() const {
  return 0;
}

int UserData::GetTotalCost() const {
  return 0;
}

int UserData::GetLowestCost(const std::vector<int>&) const {
  return 0;
}

std::vector<std::array<CardGrade, 3>> UserData::GetAffordableGrades(const std::array<int, 3>&, int) const {
  return {};
}
