#include "game/data/client_db.h"

#include <charconv>
#include <cstring>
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

struct Table {
  pugi::xml_document document;
  // The ids are read where the document keeps them.
  std::unordered_map<std::string_view, pugi::xml_node> rowsById;
  std::unordered_map<int, pugi::xml_node> rowsByNo;

  void MakeIndex(const char* name) {
    for (pugi::xml_node row : document.child("root").children(name)) {
      if (auto id = row.attribute("id")) rowsById.emplace(id.value(), row);
      if (auto no = row.attribute("no")) rowsByNo.emplace(no.as_int(), row);
    }
  }
};

struct NameHash : std::hash<std::string_view> {
  using is_transparent = void;
};

struct Database {
  std::unordered_map<std::string, Table, NameHash, std::equal_to<>> tables;
  std::map<int, ClientDb::CharacterSeqEffectData> seqEffects;
  std::map<int, std::vector<std::string>> advice;
};

std::unique_ptr<Database> database;

const Table& FindTable(std::string_view name) {
  static const Table none;
  if (!database) return none;
  auto found = database->tables.find(name);
  return found == database->tables.end() ? none : found->second;
}

pugi::xml_node FindRow(std::string_view table, std::string_view id) {
  const Table& rows = FindTable(table);
  auto found = rows.rowsById.find(id);
  return found == rows.rowsById.end() ? pugi::xml_node() : found->second;
}

pugi::xml_node FindRow(std::string_view table, int no) {
  const Table& rows = FindTable(table);
  auto found = rows.rowsByNo.find(no);
  return found == rows.rowsByNo.end() ? pugi::xml_node() : found->second;
}

pugi::xml_node FindField(pugi::xml_node row, std::string_view name) {
  for (pugi::xml_node field : row.children()) {
    const char* other = field.name();
    if (std::strncmp(other, name.data(), name.size()) == 0 && other[name.size()] == '\0') return field;
  }
  return {};
}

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
  std::string_view text;
  std::optional<double> number;

  static Condition Text(std::string_view field, std::string_view text) { return {field, text, {}}; }
  static Condition Number(std::string_view field, int number) { return {field, {}, number}; }
  static Condition Value(std::string_view field, std::string_view value) {
    return {field, value, ToNumber(value)};
  }

  bool Fits(pugi::xml_node row) const {
    const pugi::xml_node found = FindField(row, field);
    if (!found) return false;
    const std::string_view value = found.text().get();
    if (!number) return value == text;
    const std::optional<double> other = ToNumber(value);
    return other && *other == *number;
  }
};

pugi::xml_node FindRow(std::string_view table, std::initializer_list<Condition> conditions) {
  for (pugi::xml_node row : FindTable(table).document.child("root").children()) {
    if (row.name() != table) continue;
    bool fits = true;
    for (const Condition& condition : conditions) fits = fits && condition.Fits(row);
    if (fits) return row;
  }
  return {};
}

void LoadTables() {
  pugi::xml_document list;
  Util::LoadXmlDoc("GameRes/Db/db_list.xml", list);
  for (pugi::xml_node entry : list.child("root").children("table_name")) {
    const std::string name = entry.text().get();
    auto [table, isNew] = database->tables.try_emplace(name);
    if (!isNew) continue;
    Util::LoadXmlDoc("GameRes/Db/" + name + ".xml", table->second.document);
    table->second.MakeIndex(name.c_str());
  }
}

void LoadCharacterSeqEffects() {
  for (pugi::xml_node row : ClientDb::GetRows("character_seq_effect")) {
    auto& effects = database->seqEffects[row.child("character_idx").text().as_int()];
    const std::string_view type = row.child("type").text().get();
    const std::string sequence = row.child("sequence_name").text().get();
    const std::string effect = row.child("effect_id").text().get();
    if (type == "normal") effects.normal.emplace_back(sequence, effect);
    if (type == "special") effects.special.emplace_back(sequence, effect);
    if (type == "selected") effects.selected.push_back(effect);
    if (type == "advice") effects.advice.emplace_back(sequence, effect);
  }
}

void LoadAdvice() {
  for (pugi::xml_node row : ClientDb::GetRows("advice")) {
    const int character = row.child("character_index").text().as_int();
    database->advice[character].push_back(row.child("desc_caption").text().get());
  }
}

}  // namespace

void ClientDb::Init() {
  database = std::make_unique<Database>();
  LoadTables();
  LoadCharacterSeqEffects();
  LoadAdvice();
}

void ClientDb::Uninit() {
  database.reset();
}

const pugi::xml_document& ClientDb::GetTable(std::string_view table) {
  return FindTable(table).document;
}

pugi::xml_object_range<pugi::xml_named_node_iterator> ClientDb::GetRows(const char* table) {
  return GetTable(table).child("root").children(table);
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view id, std::string_view field) {
  return DBAttribute(FindField(FindRow(table, id), field));
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, int no, std::string_view field) {
  return DBAttribute(FindField(FindRow(table, no), field));
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstValue, std::string_view field) {
  return DBAttribute(FindField(FindRow(table, {Condition::Value(firstField, firstValue)}), field));
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstValue, std::string_view secondField,
                                     std::string_view secondValue, std::string_view field) {
  return DBAttribute(FindField(
      FindRow(table, {Condition::Value(firstField, firstValue), Condition::Value(secondField, secondValue)}),
      field));
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstValue, std::string_view secondField,
                                     std::string_view secondValue, std::string_view thirdField,
                                     std::string_view thirdValue, std::string_view field) {
  return DBAttribute(FindField(
      FindRow(table, {Condition::Value(firstField, firstValue), Condition::Value(secondField, secondValue),
                      Condition::Value(thirdField, thirdValue)}),
      field));
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstText, std::string_view secondField,
                                     int secondNumber, std::string_view field) {
  return DBAttribute(FindField(
      FindRow(table, {Condition::Text(firstField, firstText), Condition::Number(secondField, secondNumber)}),
      field));
}

DBAttribute ClientDb::GetDBAttribute(std::string_view table, std::string_view firstField,
                                     std::string_view firstText, std::string_view secondField,
                                     int secondNumber, std::string_view thirdField, int thirdNumber,
                                     std::string_view field) {
  return DBAttribute(FindField(
      FindRow(table, {Condition::Text(firstField, firstText), Condition::Number(secondField, secondNumber),
                      Condition::Number(thirdField, thirdNumber)}),
      field));
}

std::string ClientDb::ToId(std::string_view table, int no) {
  return FindRow(table, no).attribute("id").value();
}

int ClientDb::ToNo(std::string_view table, std::string_view id) {
  return FindRow(table, id).attribute("no").as_int();
}

int ClientDb::GetNo(std::string_view table, std::string_view firstField, std::string_view firstText,
                    std::string_view secondField, int secondNumber) {
  const pugi::xml_node row =
      FindRow(table, {Condition::Text(firstField, firstText), Condition::Number(secondField, secondNumber)});
  return row.attribute("no").as_int();
}

bool ClientDb::VerifyNo(std::string_view table, int no) {
  return static_cast<bool>(FindRow(table, no));
}

bool ClientDb::VerifyAttribute(std::string_view table, std::string_view field, std::string_view text) {
  return static_cast<bool>(FindRow(table, {Condition::Text(field, text)}));
}

bool ClientDb::VerifyAttribute(std::string_view table, std::string_view field, int number) {
  return static_cast<bool>(FindRow(table, {Condition::Number(field, number)}));
}

int ClientDb::GetItemDbNo(ItemCategory category) {
  const int tableValue = Util::ItemCategoryToInt(category);
  return FindRow("item", {Condition::Number("category", tableValue)}).attribute("no").as_int();
}

int ClientDb::GetCrystalExp(ItemCategory category) {
  int tableValue = 0;
  if (category == ItemCategory::kLowCrystal) tableValue = 4;
  if (category == ItemCategory::kHighCrystal) tableValue = 5;
  return FindRow("item", {Condition::Number("category", tableValue)}).child("effect_amount").text().as_int();
}

std::string ClientDb::GetCaption(std::string_view id, bool lineBreaks) {
  const pugi::xml_node row = FindRow("caption", id);
  if (!row) engine::LogProblem("No caption \"%s\"", std::string(id).c_str());
  const std::string& language = engine::Director::Get().GetResourceConfigData().GetLanguageId();
  pugi::xml_node content = row.child(("content_" + language).c_str());
  if (!content) content = row.child("content_eng");
  std::string text = content.text().get();
  Util::ReplaceString(text, "//", lineBreaks ? "\n" : " ");
  return text;
}

const ClientDb::CharacterSeqEffectData& ClientDb::GetCharacterSeqEffectData(int characterIndex) {
  static const CharacterSeqEffectData none;
  if (!database) return none;
  auto found = database->seqEffects.find(characterIndex);
  return found == database->seqEffects.end() ? none : found->second;
}

const std::vector<std::string>& ClientDb::GetAdviceData(int characterIndex) {
  static const std::vector<std::string> none;
  if (!database) return none;
  auto found = database->advice.find(characterIndex);
  return found == database->advice.end() ? none : found->second;
}
