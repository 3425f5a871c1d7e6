/*
 * Holds a player's tables as rows of values in the order of the schema's fields, and records
 * changes to them as JSON operations for the game. PlayerRow is a light handle of player, table
 * and key that looks its row up again at each use. Changes pass through Set, SetRow, Remove or
 * Clear, which alter the table and queue an operation; TakeChanges hands over the queue and
 * empties it. Save and Load carry the tables, the notes and the last number, but not the queue.
 */
#include "server/player.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <stdexcept>

#include "game/data/user_data_schema.h"

namespace loopback {
namespace {

// The key under which One finds or makes its row.
constexpr int kOnlyRow = 1;

// The schema is compiled in, so an unknown name is a mistake in this program.
const UserDataTableSchema& SchemaOf(std::string_view table) {
  const UserDataTableSchema* schema = user_data_schema::FindTable(table);
  if (!schema) throw std::logic_error("no table " + std::string(table));
  return *schema;
}

// The index is the place of the field in a Row, in the schema's slots and in the "f" of a change,
// so the three orders must agree.
int IndexOf(const UserDataTableSchema& table, std::string_view field) {
  int index = table.FieldIndex(field);
  if (index < 0) throw std::logic_error("no field " + std::string(field) + " in " + std::string(table.name));
  return index;
}

// Also settles which kind of value the field holds: a string, or an int for anything else, bools
// included. Load compares stored values against this kind.
Value DefaultValue(const UserDataField& field) {
  if (field.type == UserDataValueType::kString) return std::string();
  return 0;
}

// The length is passed along because a string_view need not end with a zero byte.
void WriteText(JsonWriter& writer, std::string_view text) {
  writer.String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
}

void WriteKey(JsonWriter& writer, std::string_view text) {
  writer.Key(text.data(), static_cast<rapidjson::SizeType>(text.size()));
}

void WriteValue(JsonWriter& writer, const Value& value, UserDataValueType type) {
  if (const std::string* text = std::get_if<std::string>(&value)) {
    // The value itself decides between text and number; the type is needed just to tell a bool
    // from an int, as both are held as int.
    WriteText(writer, *text);
  } else if (type == UserDataValueType::kBool) {
    writer.Bool(std::get<int>(value) != 0);
  } else {
    writer.Int(std::get<int>(value));
  }
}

void WriteValues(JsonWriter& writer, const std::vector<Value>& values, const UserDataTableSchema& table) {
  writer.StartArray();
  // Expects no more values than the table has slots. SetRow and Load ensure this by building a row
  // from the schema's fields.
  for (size_t i = 0; i < values.size(); ++i) WriteValue(writer, values[i], table.slots[i].type);
  writer.EndArray();
}

// {"sv":{"tn":"tbl_balance", ..., "m":"recv_gift"}}
template <typename WriteArguments>
std::string MakeOperation(const char* name, std::string_view table, std::string_view operation,
                          const WriteArguments& writeArguments) {
  rapidjson::StringBuffer buffer;
  JsonWriter writer(buffer);
  writer.StartObject();
  writer.Key(name);
  writer.StartObject();
  writer.Key("tn");
  WriteText(writer, table);
  writeArguments(writer);
  // A change without a name carries no "m" at all, rather than an empty one.
  if (!operation.empty()) {
    writer.Key("m");
    WriteText(writer, operation);
  }
  writer.EndObject();
  writer.EndObject();
  return buffer.GetString();
}

}  // namespace

// A row that was removed after the handle was made reads as 0, and so does a text field. A field
// unknown to the schema throws, but not before the row has been found.
int PlayerRow::Int(std::string_view field) const {
  if (!player_) return 0;
  const Player::Row* values = player_->FindValues(*table_, key_);
  if (!values) return 0;
  const int* number = std::get_if<int>(&(*values)[IndexOf(*table_, field)]);
  return number ? *number : 0;
}

std::string PlayerRow::Text(std::string_view field) const {
  if (!player_) return "";
  const Player::Row* values = player_->FindValues(*table_, key_);
  if (!values) return "";
  const std::string* text = std::get_if<std::string>(&(*values)[IndexOf(*table_, field)]);
  return text ? *text : "";
}

void PlayerRow::Set(std::string_view field, Value value, std::string_view operation) {
  Player::Row* values = player_ ? player_->FindValues(*table_, key_) : nullptr;
  if (!values) return;
  int index = IndexOf(*table_, field);
  // Setting the same value again sends nothing to the game.
  if ((*values)[index] == value) return;
  (*values)[index] = value;
  // For row 1 and field index 3 set to 50 this gives "k":1, "f":3, "v":50 after the table's name.
  // The game gets the new value, not the difference.
  player_->NoteChange(MakeOperation("sv", table_->name, operation, [&](JsonWriter& writer) {
    writer.Key("k");
    writer.Int(key_);
    writer.Key("f");
    writer.Int(index);
    writer.Key("v");
    WriteValue(writer, value, table_->slots[index].type);
  }));
}

void PlayerRow::Add(std::string_view field, int amount, std::string_view operation) {
  // Added in 64 bits, so that the sum can't overflow before it is clamped: 2147483000 + 1000
  // becomes 2147483647, and 5 - 8 becomes 0. Set then records the clamped result, or nothing if
  // the value stays the same.
  int64_t sum = static_cast<int64_t>(Int(field)) + amount;
  sum = std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max());
  Set(field, static_cast<int>(sum), operation);
}

void PlayerRow::Remove() {
  // Erasing tells whether the row was there, so a second Remove through the same or another handle
  // records nothing.
  if (!player_ || player_->tables_[std::string(table_->name)].erase(key_) == 0) return;
  player_->NoteChange(MakeOperation("dr", table_->name, {}, [&](JsonWriter& writer) {
    writer.Key("k");
    writer.Int(key_);
  }));
}

PlayerRow Player::One(std::string_view table) {
  PlayerRow row = Find(table, kOnlyRow);
  // The new row holds defaults, and SetRow queues it for the game like any other.
  return row ? row : SetRow(table, kOnlyRow, {});
}

PlayerRow Player::Find(std::string_view table, int key) {
  const UserDataTableSchema& schema = SchemaOf(table);
  // A missing row gives an empty handle, which callers can test as a bool.
  return FindValues(schema, key) ? PlayerRow(this, &schema, key) : PlayerRow();
}

PlayerRow Player::FindWhere(std::string_view table, std::string_view field, const Value& value) {
  const UserDataTableSchema& schema = SchemaOf(table);
  int index = IndexOf(schema, field);
  // Rows are walked by rising key, so the lowest key wins if several match. The kind of value
  // counts too: the number 1 doesn't match the text "1". Asking for a table without rows leaves an
  // empty one behind, which WriteTables and Save pass over.
  for (const auto& [key, values] : tables_[std::string(table)]) {
    if (values[index] == value) return PlayerRow(this, &schema, key);
  }
  return {};
}

// The handles are a snapshot of the keys, so a caller may remove rows while going through them.
std::vector<PlayerRow> Player::Rows(std::string_view table) {
  const UserDataTableSchema& schema = SchemaOf(table);
  std::vector<PlayerRow> rows;
  for (const auto& [key, values] : tables_[std::string(table)]) rows.emplace_back(this, &schema, key);
  return rows;
}

PlayerRow Player::AddRow(std::string_view table, std::initializer_list<FieldValue> values,
                         std::string_view operation) {
  // One counter serves all tables of the player: after number 4 in one table, the next row in
  // another gets 5.
  return SetRow(table, ++lastNo_, values, operation);
}

// Writes a whole row, replacing one that has the same key; fields that aren't given fall back to
// their defaults instead of keeping their old values.
PlayerRow Player::SetRow(std::string_view table, int key, std::initializer_list<FieldValue> values,
                         std::string_view operation) {
  const UserDataTableSchema& schema = SchemaOf(table);
  Row row;
  for (const UserDataField& field : schema.Fields())
    row.push_back(field.name == "no" ? key : DefaultValue(field));
  // Applied after the defaults, so a given "no" would override the key put there above.
  for (const auto& [field, value] : values) row[IndexOf(schema, field)] = value;
  // Keeps AddRow clear of keys chosen by the caller: with a last number of 12, setting row 40
  // makes the next added row 41.
  lastNo_ = std::max(lastNo_, key);

  // Must come before the row is moved into the table, since the operation is written from it.
  NoteChange(MakeOperation("sr", table, operation, [&](JsonWriter& writer) {
    writer.Key("k");
    writer.Int(key);
    writer.Key("va");
    WriteValues(writer, row, schema);
  }));
  tables_[std::string(table)][key] = std::move(row);
  return PlayerRow(this, &schema, key);
}

void Player::Clear(std::string_view table) {
  tables_[std::string(SchemaOf(table).name)].clear();
  // The table is already empty here, so the game is told to clear it and gets no rows after that.
  TellAgain(table);
}

void Player::TellAgain(std::string_view table) {
  // The clearing goes first: the rows that follow are added to those the game knows, so rows that
  // are gone here would otherwise stay there.
  NoteChange(MakeOperation("ct", table, {}, [](JsonWriter&) {}));
  if (std::string rows = WriteTables({table}); !rows.empty()) NoteChange(std::move(rows));
}

int Player::Note(const std::string& name, int otherwise) const {
  auto found = notes_.find(name);
  return found == notes_.end() ? otherwise : found->second;
}

void Player::SetNote(const std::string& name, int value) {
  // Zero and absent are the same thing: after setting 0, Note(name, 5) returns 5.
  if (value == 0) {
    notes_.erase(name);
  } else {
    notes_[name] = value;
  }
}

std::vector<std::pair<std::string, int>> Player::NotesThatBegin(const std::string& prefix) const {
  std::vector<std::pair<std::string, int>> notes;
  // The notes are sorted by name, so those with the prefix stand together and the loop can stop at
  // the first that lacks it.
  for (auto note = notes_.lower_bound(prefix); note != notes_.end() && note->first.starts_with(prefix);
       ++note)
    notes.emplace_back(*note);
  return notes;
}

std::string Player::TakeChanges() {
  std::string operations;
  // Joined with commas but without brackets, in the order in which the changes were made; the
  // caller puts the array around them.
  for (const std::string& change : changes_) operations += (operations.empty() ? "" : ",") + change;
  changes_.clear();
  return operations;
}

std::string Player::WriteTables(std::initializer_list<std::string_view> tables) const {
  std::string operations;
  // The tables come out in the schema's order, whatever the order of the names given.
  for (const UserDataTableSchema& schema : user_data_schema::kTables) {
    if (tables.size() > 0 && std::find(tables.begin(), tables.end(), schema.name) == tables.end()) continue;
    auto table = tables_.find(schema.name);
    if (table == tables_.end() || table->second.empty()) continue;
    if (!operations.empty()) operations += ",";
    operations += MakeOperation("st", schema.name, {}, [&](JsonWriter& writer) {
      writer.Key("ra");
      writer.StartObject();
      for (const auto& [key, values] : table->second) {
        // JSON keys are strings, so row 7 is written under "7"; Load turns it back into a number.
        writer.Key(std::to_string(key).c_str());
        WriteValues(writer, values, schema);
      }
      writer.EndObject();
    });
  }
  return operations;
}

void Player::Save(JsonWriter& writer) const {
  writer.StartObject();
  writer.Key("id");
  WriteText(writer, id_);
  writer.Key("last_no");
  writer.Int(lastNo_);
  writer.Key("notes");
  writer.StartObject();
  for (const auto& [name, value] : notes_) {
    WriteKey(writer, name);
    writer.Int(value);
  }
  writer.EndObject();
  writer.Key("tables");
  writer.StartObject();
  for (const auto& [name, table] : tables_) {
    if (table.empty()) continue;
    WriteKey(writer, name);
    writer.StartObject();
    for (const auto& [key, values] : table) {
      writer.Key(std::to_string(key).c_str());
      // SchemaOf throws for an unknown table, but the names here have passed the schema before
      // they got into the map, in Load as well.
      WriteValues(writer, values, SchemaOf(name));
    }
    writer.EndObject();
  }
  writer.EndObject();
  writer.EndObject();
}

// Fills the player straight from the stored JSON, without queueing changes. It returns false
// before touching anything if the id or the tables are missing; smaller defects are skipped.
bool Player::Load(const rapidjson::Value& json) {
  if (!json.IsObject() || !json.HasMember("id") || !json["id"].IsString() || !json.HasMember("tables") ||
      !json["tables"].IsObject()) {
    return false;
  }
  id_ = json["id"].GetString();
  for (const auto& [name, table] : json["tables"].GetObject()) {
    const UserDataTableSchema* schema = user_data_schema::FindTable(name.GetString());
    // A table that the schema doesn't know is dropped, and the next Save writes the file without
    // it.
    if (!schema || !table.IsObject()) continue;
    auto fields = schema->Fields();
    for (const auto& [key, values] : table.GetObject()) {
      if (!values.IsArray()) continue;
      Row row;
      // The schema sets the length of the row. Three stored values for a table of five fields
      // leave the last two at their defaults, and surplus values are ignored. Values are matched
      // by position, so a field inserted in the middle of the schema would shift what older files
      // hold.
      for (size_t i = 0; i < fields.size(); ++i) {
        Value value = DefaultValue(fields[i]);
        if (i < values.Size()) {
          const rapidjson::Value& stored = values[static_cast<rapidjson::SizeType>(i)];
          // A stored value of the wrong kind is ignored and the default stays; a bool turns into 0
          // or 1.
          if (stored.IsString() && std::holds_alternative<std::string>(value)) value = stored.GetString();
          if (stored.IsInt() && std::holds_alternative<int>(value)) value = stored.GetInt();
          if (stored.IsBool() && std::holds_alternative<int>(value)) value = stored.GetBool() ? 1 : 0;
        }
        row.push_back(std::move(value));
      }
      int number = std::atoi(key.GetString());
      // The counter rises to the highest key seen, so new rows don't reuse a number even if
      // "last_no" is missing or too low.
      lastNo_ = std::max(lastNo_, number);
      tables_[name.GetString()][number] = std::move(row);
    }
  }
  if (json.HasMember("last_no") && json["last_no"].IsInt())
    lastNo_ = std::max(lastNo_, json["last_no"].GetInt());
  if (json.HasMember("notes") && json["notes"].IsObject()) {
    for (const auto& [name, value] : json["notes"].GetObject()) {
      if (value.IsInt()) notes_[name.GetString()] = value.GetInt();
    }
  }
  return true;
}

// Returns null both for a missing table and for a missing row, and creates neither. The pointer is
// good until that row is erased.
Player::Row* Player::FindValues(const UserDataTableSchema& schema, int key) {
  auto table = tables_.find(schema.name);
  if (table == tables_.end()) return nullptr;
  auto row = table->second.find(key);
  return row == table->second.end() ? nullptr : &row->second;
}

}  // namespace loopback
