#pragma once

#include <functional>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/data/game_types.h"

// One field of a table's row. A missing row or field reads as 0, false or "".
class DBAttribute {
 public:
  DBAttribute() = default;
  explicit DBAttribute(pugi::xml_node field) : field_(field) {}

  int ToInt(int otherwise = 0) const { return field_.text().as_int(otherwise); }
  float ToFloat() const { return field_.text().as_float(); }
  std::string ToString() const { return field_.text().as_string(); }
  bool ToBool() const { return field_.text().as_bool(); }

 private:
  pugi::xml_node field_;
};

// A table's row, for those who go through all of them.
class DBRow {
 public:
  DBRow() = default;
  explicit DBRow(pugi::xml_node element) : element_(element) {}

  std::string GetId() const { return element_.attribute("id").value(); }
  int GetNo() const { return element_.attribute("no").as_int(); }
  DBAttribute operator[](const char* field) const;

  // For the few who want whatever fields there are.
  pugi::xml_node GetElement() const { return element_; }

 private:
  pugi::xml_node element_;
};

// The game's tables as its designers wrote them: cards, characters, items, ranks, texts. Read once, never
// changed. Rows are found by their text id, their number, or by the first row whose fields fit.
class ClientDb {
 public:
  // What a character says and does in the lobby: pairs of {timeline, sound id}, and sound ids.
  struct CharacterSeqEffectData {
    using SeqEffect = std::pair<std::string, std::string>;
    std::vector<SeqEffect> normal, special;
    std::vector<std::string> selected;
    std::vector<SeqEffect> advice;
  };

  static void Init();
  static void Uninit();
  // Tests learn here which tables and fields ("card.skill") somebody asks for that no row has. None ends it.
  static void SetUnknownListener(std::function<void(const std::string&)> listener);

  // -- Whole tables; an unknown one is empty. The rows are the children of "root".
  static const pugi::xml_document& GetTable(std::string_view table);
  static const std::vector<DBRow>& GetRows(std::string_view table);

  // -- One field
  static DBAttribute GetDBAttribute(std::string_view table, std::string_view id, std::string_view field);
  static DBAttribute GetDBAttribute(std::string_view table, int no, std::string_view field);
  // Of the first row whose fields have these values. Two numbers compare as numbers, anything else as text.
  static DBAttribute GetDBAttribute(std::string_view table, std::string_view firstField,
                                    std::string_view firstValue, std::string_view field);
  static DBAttribute GetDBAttribute(std::string_view table, std::string_view firstField,
                                    std::string_view firstValue, std::string_view secondField,
                                    std::string_view secondValue, std::string_view field);
  static DBAttribute GetDBAttribute(std::string_view table, std::string_view firstField,
                                    std::string_view firstValue, std::string_view secondField,
                                    std::string_view secondValue, std::string_view thirdField,
                                    std::string_view thirdValue, std::string_view field);
  static DBAttribute GetDBAttribute(std::string_view table, std::string_view firstField,
                                    std::string_view firstText, std::string_view secondField,
                                    int secondNumber, std::string_view field);
  static DBAttribute GetDBAttribute(std::string_view table, std::string_view firstField,
                                    std::string_view firstText, std::string_view secondField,
                                    int secondNumber, std::string_view thirdField, int thirdNumber,
                                    std::string_view field);

  // -- Between a row's id and its number; "" and 0 when there is none
  static std::string ToId(std::string_view table, int no);
  static int ToNo(std::string_view table, std::string_view id);
  static int GetNo(std::string_view table, std::string_view firstField, std::string_view firstText,
                   std::string_view secondField, int secondNumber);
  static bool VerifyNo(std::string_view table, int no);
  static bool VerifyAttribute(std::string_view table, std::string_view field, std::string_view text);
  static bool VerifyAttribute(std::string_view table, std::string_view field, int number);

  // -- Items
  static int GetItemDbNo(ItemCategory category);
  static int GetCrystalExp(ItemCategory category);  // what one crystal adds to a card

  // The text in the player's language. Its "//" become line breaks, or blanks.
  static std::string GetCaption(std::string_view id, bool lineBreaks = true);

  // -- What a character says and does in the lobby
  static const CharacterSeqEffectData& GetCharacterSeqEffectData(int characterIndex);
  static const std::vector<std::string>& GetAdviceData(int characterIndex);  // caption ids
};
