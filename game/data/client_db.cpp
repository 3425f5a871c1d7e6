/*
 * Keeps the game's XML tables in memory and answers look-ups by id, by number or by the values of
 * fields. Init builds one Database: first the tables, then two groupings by character made from
 * them. A query finds its table, then a row, then a cell; a miss travels on as kNone or an empty
 * node and ends as an empty result, while names of unknown tables and fields go to a listener.
 * References to rows and documents point into the Database and end with the next Init or Uninit.
 */
#include "game/data/client_db.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <memory>
#include <optional>
#include <unordered_map>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/resource_config.h"
#include "game/app/util_convert.h"
#include "game/app/util_file.h"
#include "game/app/util_text.h"

namespace {

// Not noexcept: the standard library then keeps each name's hash in the map instead of making it anew.
struct NameHash {
  using is_transparent = void;
  // A string and a view of the same characters have equal hashes by the standard, so a look-up by
  // view needs no temporary string.
  size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
};

using IndexByName = std::unordered_map<std::string, int, NameHash, std::equal_to<>>;

// It lives outside the Database and so outlasts Init and Uninit. It may be empty, hence the test
// before each call.
std::function<void(const std::string&)> unknownListener;

// A table's rows, laid out by row and field, so that a look-up touches little memory.
class Table {
 public:
  // Stands for a missing row or field. GetRow and GetCell accept it, so look-ups can be chained
  // without a test between them.
  static constexpr int kNone = -1;

  // Owns the memory behind rows_ and cells_. It has to be loaded before MakeIndex and left alone
  // afterwards, or the nodes there would dangle.
  pugi::xml_document document;

  void MakeIndex(const std::string& name) {
    name_ = name;
    // Two passes are needed: the width of the cell grid is known only when the field names of all
    // rows have been collected.
    for (pugi::xml_node row : document.child("root").children(name.c_str())) {
      const int index = static_cast<int>(rows_.size());
      // emplace leaves an existing entry alone, so of two rows with one id or number the first is
      // found. Both still appear in GetRows.
      if (auto id = row.attribute("id")) rowsById_.emplace(id.value(), index);
      if (auto no = row.attribute("no")) rowsByNo_.emplace(no.as_int(), index);
      // Fields are numbered in the order in which they first turn up; a name seen before keeps its
      // number.
      for (pugi::xml_node field : row.children())
        fields_.emplace(field.name(), static_cast<int>(fields_.size()));
      rows_.emplace_back(row);
    }
    // The grid has a place for each field in each row: with 3 fields, field 1 of row 2 is at 2 * 3
    // + 1 = 7. Places of absent fields stay empty nodes.
    cells_.resize(rows_.size() * fields_.size());
    for (size_t row = 0; row < rows_.size(); ++row) {
      for (pugi::xml_node field : rows_[row].GetElement().children()) {
        pugi::xml_node& cell = cells_[row * fields_.size() + FindField(field.name())];
        const pugi::xml_node text = field.text().data();
        // The first of several equally named fields in a row counts. An empty field stores its
        // element, which tells it apart from a missing one; pugixml's text() reads both kinds of
        // node.
        if (!cell) cell = text ? text : field;
      }
    }
  }

  const std::vector<DBRow>& GetRows() const { return rows_; }
  int GetRowCount() const { return static_cast<int>(rows_.size()); }
  int FindRow(std::string_view id) const { return Find(rowsById_, id); }
  int FindRow(int no) const { return Find(rowsByNo_, no); }
  int FindField(std::string_view name) const {
    const int field = Find(fields_, name);
    // The report has the form "card.exp". It means that no row of the table has the field, not
    // that one row lacks it.
    if (field == kNone && unknownListener) unknownListener(name_ + "." + std::string(name));
    return field;
  }

  DBRow GetRow(int row) const { return row == kNone ? DBRow() : rows_[row]; }
  pugi::xml_node GetCell(int row, std::string_view name) const {
    // Without a row the field is not looked up, so a missing row does not lead to a report about
    // the field.
    const int field = row == kNone ? kNone : FindField(name);
    return field == kNone ? pugi::xml_node() : cells_[row * fields_.size() + field];
  }

 private:
  template <class Map, class Key>
  static int Find(const Map& map, const Key& key) {
    auto found = map.find(key);
    return found == map.end() ? kNone : found->second;
  }

  std::string name_;
  std::vector<DBRow> rows_;
  std::vector<pugi::xml_node> cells_;  // the field's text, or the field itself when it is empty
  IndexByName rowsById_;
  std::unordered_map<int, int> rowsByNo_;
  IndexByName fields_;
};

struct Database {
  std::unordered_map<std::string, Table, NameHash, std::equal_to<>> tables;
  std::map<int, ClientDb::CharacterSeqEffectData> seqEffects;
  std::map<int, std::vector<std::string>> advice;
};

std::unique_ptr<Database> database;

const Table& FindTable(std::string_view name) {
  // An empty table stands in for unknown names and for the time outside Init and Uninit, so that
  // callers get a valid reference in any case.
  static const Table none;
  if (!database) return none;
  auto found = database->tables.find(name);
  if (found != database->tables.end()) return found->second;
  if (unknownListener) unknownListener(std::string(name));
  return none;
}

// Spaces at the ends are cut off because from_chars does not skip them. The rest has to be a
// number as a whole: " 12 " gives 12, while "12a" and an empty text give nothing.
std::optional<double> ToNumber(std::string_view text) {
  while (!text.empty() && std::isspace(static_cast<unsigned char>(text.front()))) text.remove_prefix(1);
  while (!text.empty() && std::isspace(static_cast<unsigned char>(text.back()))) text.remove_suffix(1);
  double number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

// What a field has to be for its row to be taken.
struct Condition {
  std::string_view field;
  // The text is a view of the caller's, so a condition must not outlive the call it is made for.
  std::string_view text;
  // When it is set, values are compared as numbers, otherwise as exact text.
  std::optional<double> number;

  static Condition Text(std::string_view field, std::string_view text) { return {field, text, {}}; }
  static Condition Number(std::string_view field, int number) { return {field, {}, number}; }
  static Condition Value(std::string_view field, std::string_view value) {
    // The value itself chooses the comparison: "7" also fits a cell with "07" or "7.0", while
    // "fire" needs exactly the same text.
    return {field, value, ToNumber(value)};
  }

  bool Fits(pugi::xml_node found) const {
    // An absent field fits nothing, not even an empty text; a field that is present but empty does
    // fit one.
    if (!found) return false;
    const std::string_view value = found.text().get();
    if (!number) return value == text;
    const std::optional<double> other = ToNumber(value);
    return other && *other == *number;
  }
};

int FindRow(const Table& table, std::initializer_list<Condition> conditions) {
  // A scan from the top, unlike the hashed search by id or number. The first row that meets all
  // conditions wins, so the order in the file matters when several do.
  for (int row = 0; row < table.GetRowCount(); ++row) {
    const bool fits = std::all_of(conditions.begin(), conditions.end(), [&](const Condition& condition) {
      return condition.Fits(table.GetCell(row, condition.field));
    });
    if (fits) return row;
  }
  return Table::kNone;
}

DBAttribute FindField(std::string_view table, std::initializer_list<Condition> conditions,
                      std::string_view field) {
  const Table& rows = FindTable(table);
  return DBAttribute(rows.GetCell(FindRow(rows, conditions), field));
}

void LoadTables() {
  pugi::xml_document list;
  Util::LoadXmlDoc("GameRes/Db/db_list.xml", list);
  for (pugi::xml_node entry : list.child("root").children("table_name")) {
    const std::string name = entry.text().get();
    // A name listed twice is loaded once; indexing a table again would append its rows a second
    // time. The table is made in place in the map, so its document is not moved afterwards.
    auto [table, isNew] = database->tables.try_emplace(name);
    if (!isNew) continue;
    Util::LoadXmlDoc("GameRes/Db/" + name + ".xml", table->second.document);
    table->second.MakeIndex(name);
  }
}

void LoadCharacterSeqEffects() {
  for (const DBRow& row : ClientDb::GetRows("character_seq_effect")) {
    // The entry is made before the type is looked at, so a character whose types are all unknown
    // still gets one, with empty lists.
    auto& effects = database->seqEffects[row["character_idx"].ToInt()];
    const std::string type = row["type"].ToString();
    const std::string sequence = row["sequence_name"].ToString();
    const std::string effect = row["effect_id"].ToString();
    if (type == "normal") effects.normal.emplace_back(sequence, effect);
    if (type == "special") effects.special.emplace_back(sequence, effect);
    // Just the effect is kept here; the other types pair it with a sequence name.
    if (type == "selected") effects.selected.push_back(effect);
    if (type == "advice") effects.advice.emplace_back(sequence, effect);
  }
}

void LoadAdvice() {
  for (const DBRow& row : ClientDb::GetRows("advice")) {
    // The captions of a character keep the order of the file.
    database->advice[row["character_index"].ToInt()].push_back(row["desc_caption"].ToString());
  }
}

}  // namespace

DBAttribute DBRow::operator[](const char* field) const {
  // A row knows just its own element, so it searches its children instead of the grid.
  const pugi::xml_node found = element_.child(field);
  // Rows are named after their table, so the element's name leads back to it. FindField is called
  // for its report alone, which it makes when no row has the field.
  if (!found && unknownListener) FindTable(element_.name()).FindField(field);  // another row may have it
  return DBAttribute(found);
}

void ClientDb::Init() {
  // The loaders write into this object, so it has to exist first. The two last ones read through
  // GetRows and need the tables to be loaded.
  database = std::make_unique<Database>();
  LoadTables();
  LoadCharacterSeqEffects();
  LoadAdvice();
}

void ClientDb::Uninit() {
  // Later look-ups find the empty table and give empty results.
  database.reset();
}

void ClientDb::SetUnknownListener(std::function<void(const std::string&)> listener) {
  unknownListener = std::move(listener);
}

const pugi::xml_document& ClientDb::GetTable(std::string_view table) {
  return FindTable(table).document;
}

const std::vector<DBRow>& ClientDb::GetRows(std::string_view table) {
  return FindTable(table).GetRows();
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view id, std::string_view field) {
  const Table& rows = FindTable(table);
  // Goes through the hashed ids; the overload with a number goes through the "no" attribute
  // instead.
  return DBAttribute(rows.GetCell(rows.FindRow(id), field));
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, int no, std::string_view field) {
  const Table& rows = FindTable(table);
  return DBAttribute(rows.GetCell(rows.FindRow(no), field));
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstValue, std::string_view field) {
  // The value is compared as a number if it can be read as one, even though it is passed as text.
  return FindField(table, {Condition::Value(firstField, firstValue)}, field);
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstValue, std::string_view secondField,
                                     std::string_view secondValue, std::string_view field) {
  return FindField(
      table, {Condition::Value(firstField, firstValue), Condition::Value(secondField, secondValue)}, field);
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstValue, std::string_view secondField,
                                     std::string_view secondValue, std::string_view thirdField,
                                     std::string_view thirdValue, std::string_view field) {
  return FindField(table,
                   {Condition::Value(firstField, firstValue), Condition::Value(secondField, secondValue),
                    Condition::Value(thirdField, thirdValue)},
                   field);
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstText, std::string_view secondField,
                                     int secondNumber, std::string_view field) {
  // Here the first value is compared as exact text, even if it looks like a number: "07" does not
  // fit "7". The int is compared by value.
  return FindField(
      table, {Condition::Text(firstField, firstText), Condition::Number(secondField, secondNumber)}, field);
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstText, std::string_view secondField,
                                     int secondNumber, std::string_view thirdField, int thirdNumber,
                                     std::string_view field) {
  return FindField(table,
                   {Condition::Text(firstField, firstText), Condition::Number(secondField, secondNumber),
                    Condition::Number(thirdField, thirdNumber)},
                   field);
}

std::string ClientDb::ToId(std::string_view table, int no) {
  const Table& rows = FindTable(table);
  // An unknown number leads to a default row, which then answers for the id.
  return rows.GetRow(rows.FindRow(no)).GetId();
}

int ClientDb::ToNo(std::string_view table, std::string_view id) {
  const Table& rows = FindTable(table);
  return rows.GetRow(rows.FindRow(id)).GetNo();
}

int ClientDb::GetNo(std::string_view table, std::string_view firstField, std::string_view firstText,
                    std::string_view secondField, int secondNumber) {
  const Table& rows = FindTable(table);
  const int row =
      FindRow(rows, {Condition::Text(firstField, firstText), Condition::Number(secondField, secondNumber)});
  // Of several fitting rows the first gives its number.
  return rows.GetRow(row).GetNo();
}

bool ClientDb::VerifyNo(std::string_view table, int no) {
  return FindTable(table).FindRow(no) != Table::kNone;
}

bool ClientDb::VerifyAttribute(std::string_view table, std::string_view field, std::string_view text) {
  // Both overloads ask whether at least one row fits; this one compares exact text, the other
  // compares numbers.
  return FindRow(FindTable(table), {Condition::Text(field, text)}) != Table::kNone;
}

bool ClientDb::VerifyAttribute(std::string_view table, std::string_view field, int number) {
  return FindRow(FindTable(table), {Condition::Number(field, number)}) != Table::kNone;
}

int ClientDb::GetItemDbNo(ItemCategory category) {
  const Table& items = FindTable("item");
  const int row = FindRow(items, {Condition::Number("category", Util::ItemCategoryToInt(category))});
  return items.GetRow(row).GetNo();
}

int ClientDb::GetCrystalExp(ItemCategory category) {
  int tableValue = 0;
  if (category == ItemCategory::kCrystal) tableValue = 4;
  if (category == ItemCategory::kPhilosopherStone) tableValue = 5;
  return FindField("item", {Condition::Number("category", tableValue)}, "effect_amount").ToInt();
}

std::string ClientDb::GetCaption(std::string_view id, bool lineBreaks) {
  const Table& captions = FindTable("caption");
  const int row = captions.FindRow(id);
  // The problem is logged but does not stop the call: the missing row gives empty nodes and in the
  // end an empty text.
  if (row == Table::kNone) engine::LogProblem("No caption \"%s\"", std::string(id).c_str());
  const std::string& language = engine::Director::Get().GetResourceConfigData().GetLanguageId();
  pugi::xml_node content = captions.GetCell(row, "content_" + language);
  // English steps in when the row has no field for the language. A field that is present but empty
  // is not replaced, since its cell holds the element.
  if (!content) content = captions.GetCell(row, "content_eng");
  std::string text = content.text().get();
  // "//" marks a line break in the data: "One//Two" becomes two lines, or "One Two" where breaks
  // are not wanted.
  Util::ReplaceString(text, "//", lineBreaks ? "\n" : " ");
  return text;
}

const ClientDb::CharacterSeqEffectData& ClientDb::GetCharacterSeqEffectData(int characterIndex) {
  static const CharacterSeqEffectData none;
  if (!database) return none;
  auto found = database->seqEffects.find(characterIndex);
  // find is used because operator[] would add an entry for an unknown character; the shared empty
  // data answers instead.
  return found == database->seqEffects.end() ? none : found->second;
}

const std::vector<std::string>& ClientDb::GetAdviceData(int characterIndex) {
  static const std::vector<std::string> none;
  // Outside Init and Uninit the answer is the same empty list as for a character without advice.
  if (!database) return none;
  auto found = database->advice.find(characterIndex);
  return found == database->advice.end() ? none : found->second;
}
