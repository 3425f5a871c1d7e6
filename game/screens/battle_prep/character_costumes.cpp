/*
 * Reads single fields of the "character" table for the other parts of the characters' page, and
 * finds the costumes of a pilot that are on sale.
 */
#include "game/screens/battle_prep/character_costumes.h"

#include "game/data/client_db.h"
#include "game/data/user_data.h"

int GetBaseCharacter(int character) {
  return GetCharacterNumber(character, "base_character_idx");
}

bool IsCharacterInUse(int character) {
  return character == Me().GetSelectedCharacterIndex();
}

// Rows are matched by their base character, so the pilot's first costume is among them too when it
// is on sale.
std::vector<int> GetCostumesOnSale(int baseCharacter) {
  std::vector<int> costumes;
  for (const DBRow& row : ClientDb::GetRows("character")) {
    const bool isOnSale = row["on_sale"].ToBool();
    const int base = row["base_character_idx"].ToInt();
    if (isOnSale && base == baseCharacter) costumes.push_back(row.GetNo());
  }
  return costumes;
}

int GetCharacterNumber(int character, const char* field) {
  return ClientDb::GetDBAttribute("character", character, field).ToInt();
}

std::string GetCharacterText(int character, const char* field) {
  return ClientDb::GetDBAttribute("character", character, field).ToString();
}

std::string GetCharacterCaption(int character, const char* field) {
  // Two lookups: the field holds the id of a caption, and the id gives the text.
  return ClientDb::GetCaption(GetCharacterText(character, field));
}
