#pragma once

#include <string>
#include <vector>

// A pilot is a row of "character_base"; each of their costumes is a row of "character". The pilot and their
// first costume have the same number.
int GetBaseCharacter(int character);
bool IsCharacterInUse(int character);
std::vector<int> GetCostumesOnSale(int baseCharacter);  // in table order
int GetCharacterNumber(int character, const char* field);
std::string GetCharacterText(int character, const char* field);
std::string GetCharacterCaption(int character, const char* field);
