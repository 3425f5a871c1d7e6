#pragma once

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

struct UserDataTableSchema;

namespace loopback {

using JsonWriter = rapidjson::Writer<rapidjson::StringBuffer>;

// A number, a text, or a bool as 0 and 1.
using Value = std::variant<int, std::string>;
using FieldValue = std::pair<std::string_view, Value>;

class Player;

// One row of a player's table. It may be empty: then it reads as zeros, and changing it does nothing.
//
// Changes are made in the name of an operation ("recv_gift", "gacha3"): the game shows what that operation
// gave. Prices are paid without a name, so that they don't look like negative gifts.
class PlayerRow {
 public:
  PlayerRow() = default;
  PlayerRow(Player* player, const UserDataTableSchema* table, int key)
      : player_(player), table_(table), key_(key) {}

  explicit operator bool() const { return player_ != nullptr; }
  int Key() const { return key_; }

  int Int(std::string_view field) const;
  std::string Text(std::string_view field) const;

  void Set(std::string_view field, Value value, std::string_view operation = {});
  void Add(std::string_view field, int amount, std::string_view operation = {});
  void Remove();

 private:
  Player* player_ = nullptr;
  const UserDataTableSchema* table_ = nullptr;
  int key_ = 0;
};

// A player as the server knows them: their tables, which the game mirrors, and a few notes that it never
// sees.
class Player {
 public:
  Player() = default;
  explicit Player(std::string id) : id_(std::move(id)) {}

  const std::string& Id() const { return id_; }

  // The row of a table that has just one; it is made when it is missing.
  PlayerRow One(std::string_view table);
  PlayerRow Find(std::string_view table, int key);
  PlayerRow FindWhere(std::string_view table, std::string_view field, const Value& value);
  std::vector<PlayerRow> Rows(std::string_view table);

  // A row with a number of its own, which also goes into a field "no". Numbers are never used twice: the game
  // keeps mails and stones by them.
  PlayerRow AddRow(std::string_view table, std::initializer_list<FieldValue> values,
                   std::string_view operation = {});
  PlayerRow SetRow(std::string_view table, int key, std::initializer_list<FieldValue> values,
                   std::string_view operation = {});
  void Clear(std::string_view table);
  // For what the game must know, even if the answer that told of it got lost
  void TellAgain(std::string_view table);

  int Note(const std::string& name, int otherwise = 0) const;
  void SetNote(const std::string& name, int value);  // 0 forgets it
  std::vector<std::pair<std::string, int>> NotesThatBegin(const std::string& prefix) const;

  // The changes since the last call as the elements of a JSON array of sync operations; empty without any.
  std::string TakeChanges();
  // Every row of the given tables (of all, without names) as elements of the same kind. The game adds them to
  // those that it knows.
  std::string WriteTables(std::initializer_list<std::string_view> tables = {}) const;

  void Save(JsonWriter& writer) const;
  bool Load(const rapidjson::Value& json);

 private:
  friend class PlayerRow;

  using Row = std::vector<Value>;
  using Table = std::map<int, Row>;

  Row* FindValues(const UserDataTableSchema& table, int key);
  void NoteChange(std::string change) { changes_.push_back(std::move(change)); }

  std::string id_;
  int lastNo_ = 0;
  std::map<std::string, Table, std::less<>> tables_;
  std::map<std::string, int> notes_;
  std::vector<std::string> changes_;
};

}  // namespace loopback
