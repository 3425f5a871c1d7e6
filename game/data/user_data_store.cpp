/*
 * Keeps a player's tables as rows by key, each row a list of values in schema order. JSON comes in
 * through Table::AddRecord or Record::Set and ends in Value::Write, which keeps the old value
 * beside the new one and remembers which operation wrote what. Until ClearDirty is called, readers
 * can ask for the latest value, for the one before, or for what a given modifier wrote. ClearDirty
 * then makes the latest values the new starting point and removes the rows marked for deletion, so
 * whatever compares old and new has to run before it.
 */
#include <algorithm>
#include <unordered_set>

#include "game/data/user_data.h"
#include "game/data/user_data_schema.h"

namespace {

// The string getters return references, so they need a lasting object to refer to when there is no
// text.
const std::string kNoText;

// All string values that were never written share this one text, so a new row allocates none for
// them.
const std::shared_ptr<const std::string>& InvalidString() {
  static const auto text = std::make_shared<const std::string>("invalid string");
  return text;
}

// Together with std::equal_to<>, is_transparent lets the set be searched by a string_view without
// building a std::string first.
struct NameHash : std::hash<std::string_view> {
  using is_transparent = void;
};

}  // namespace

// -- Modifier

UserData::Modifier::Modifier(std::string_view name) : name_(nullptr) {
  // An empty name leaves name_ null and adds nothing to the set.
  if (name.empty()) return;
  // The names are those of the server's operations, so there are few, and they may stay.
  static std::unordered_set<std::string, NameHash, std::equal_to<>> names;
  auto found = names.find(name);
  if (found == names.end()) found = names.emplace(name).first;
  // Elements of an unordered_set keep their address when it grows, so the pointer stays good, and
  // equal names share one pointer.
  name_ = &*found;
}

// -- Value

UserData::Value::Value(const Table* table, int field) : table_(table), field_(field) {
  // The type comes from the table, so its fields must be registered before any value is made. The
  // value keeps the pointer, so the table must also outlive it and stay where it is.
  if (table->GetFieldType(field) == ValueType::kString) base_.text = current_.text = InvalidString();
}

void UserData::Value::Set(const rapidjson::Value& value, Modifier modifier) {
  switch (GetType()) {
    case ValueType::kInt:
      // A number that isn't a 32-bit integer, such as 3000000000, is ignored: the old value stays
      // and isn't marked dirty. Strings are treated likewise.
      if (value.IsInt()) SetInt(value.GetInt(), modifier);
      break;
    case ValueType::kString:
      if (value.IsString()) SetString({value.GetString(), value.GetStringLength()}, modifier);
      break;
    case ValueType::kBool:
      // Unlike the other types this writes in every case. Anything but true or a nonzero integer,
      // null included, becomes false.
      SetBool(value.IsTrue() || (value.IsInt64() && value.GetInt64() != 0), modifier);
      break;
  }
}

void UserData::Value::SetInt(int value, Modifier modifier) {
  Write({value, nullptr}, modifier);
}

void UserData::Value::SetString(const std::string& value, Modifier modifier) {
  Write({0, std::make_shared<const std::string>(value)}, modifier);
}

void UserData::Value::SetBool(bool value, Modifier modifier) {
  // Stored as 1 or 0 in the number, so GetInt works on a bool as well.
  Write({value, nullptr}, modifier);
}

// With base 10, A writes 15 and B writes 20: the history then holds A with 15 in place of 10, and
// B with 20 in place of 15. GetInt() gives 20, GetInt(A) 15, GetPrevInt(B) 15 and GetPrevInt() 10.
void UserData::Value::Write(Content value, Modifier modifier) {
  if (!dirty_) {
    dirty_ = true;
    modifier_ = modifier;
    current_ = std::move(value);  // nearly all writes end here
    return;
  }
  // Repeated writes by a single modifier need no history, since base_ and current_ say it all. The
  // history starts with the second modifier.
  if (!history_.empty() || modifier_ != modifier) {
    // Records the first writer after the fact, while current_ still holds what it wrote.
    if (history_.empty()) history_.push_back({modifier_, current_, base_});
    auto entry = std::find_if(history_.begin(), history_.end(),
                              [&](const Entry& other) { return other.modifier == modifier; });
    if (entry != history_.end()) {
      // Only the new value is replaced. What the modifier found at its first write stays, so its
      // previous value spans all its writes.
      entry->value = value;
    } else {
      history_.push_back({modifier, value, current_});
    }
  }
  current_ = std::move(value);
}

const UserData::Value::Content* UserData::Value::Find(Modifier modifier) const {
  if (modifier.IsEmpty()) return &current_;
  // ClearDirty leaves modifier_ as it was, so without this test the last writer would still seem
  // to have written.
  if (!dirty_) return nullptr;
  if (history_.empty()) return modifier_ == modifier ? &current_ : nullptr;
  for (const Entry& entry : history_) {
    if (entry.modifier == modifier) return &entry.value;
  }
  return nullptr;
}

// Mirrors Find for the old side: base_ for the whole round, or what the given modifier replaced.
// Null if that modifier wrote nothing.
const UserData::Value::Content* UserData::Value::FindPrev(Modifier modifier) const {
  if (modifier.IsEmpty()) return &base_;
  if (!dirty_) return nullptr;
  if (history_.empty()) return modifier_ == modifier ? &base_ : nullptr;
  for (const Entry& entry : history_) {
    if (entry.modifier == modifier) return &entry.replaced;
  }
  return nullptr;
}

int UserData::Value::GetInt(Modifier modifier) const {
  const Content* content = Find(modifier);
  // -1 means that this modifier didn't write the value. As -1 may also be a real number,
  // IsDirty(modifier) is the way to tell them apart.
  return content ? content->number : -1;
}

const std::string& UserData::Value::GetString(Modifier modifier) const {
  const Content* content = Find(modifier);
  // Int and bool values have no text and give the empty one. The reference may end with the next
  // write, so copy the string to keep it longer.
  return content && content->text ? *content->text : kNoText;
}

bool UserData::Value::GetBool(Modifier modifier) const {
  const Content* content = Find(modifier);
  return content && content->number != 0;
}

int UserData::Value::GetPrevInt(Modifier modifier) const {
  const Content* content = FindPrev(modifier);
  return content ? content->number : -1;
}

const std::string& UserData::Value::GetPrevString(Modifier modifier) const {
  const Content* content = FindPrev(modifier);
  return content && content->text ? *content->text : kNoText;
}

bool UserData::Value::GetPrevBool(Modifier modifier) const {
  const Content* content = FindPrev(modifier);
  return content && content->number != 0;
}

bool UserData::Value::IsDirty(Modifier modifier) const {
  return modifier.IsEmpty() ? dirty_ : Find(modifier) != nullptr;
}

void UserData::Value::ClearDirty() {
  if (!dirty_) return;
  dirty_ = false;
  // The latest value becomes what the next round of writes is compared with.
  base_ = current_;
  history_.clear();
}

UserData::ValueType UserData::Value::GetType() const {
  return table_->GetFieldType(field_);
}

const std::string& UserData::Value::GetFieldName() const {
  return table_->GetFieldName(field_);
}

const std::string& UserData::Value::GetTableName() const {
  return table_->GetName();
}

// -- Record

UserData::Record::Record(const Table* table, int key) : table_(table), key_(key) {
  const int count = table->GetFieldCount();
  values_.reserve(count);
  // A row gets its values once, here. A field registered with the table afterwards is missing from
  // rows that already exist.
  for (int field = 0; field < count; ++field) values_.emplace_back(table, field);
}

const UserData::Value* UserData::Record::GetValue(int field) const {
  // Out-of-range positions give null, and that includes the -1 which GetFieldIndex returns for an
  // unknown name.
  return field >= 0 && field < GetValueCount() ? &values_[field] : nullptr;
}

UserData::Value* UserData::Record::GetValue(int field) {
  return const_cast<Value*>(std::as_const(*this).GetValue(field));
}

const UserData::Value* UserData::Record::GetValue(std::string_view field) const {
  return GetValue(table_->GetFieldIndex(field));
}

UserData::Value* UserData::Record::GetValue(std::string_view field) {
  return GetValue(table_->GetFieldIndex(field));
}

const std::string& UserData::Record::GetTableName() const {
  return table_->GetName();
}

void UserData::Record::Set(const rapidjson::Value& values, Modifier modifier) {
  // Values are matched by position alone. A shorter list leaves the remaining fields as they were,
  // and surplus values are ignored. It must be a JSON array, as Size() asserts otherwise.
  const size_t count = std::min<size_t>(values.Size(), values_.size());
  for (size_t i = 0; i < count; ++i) values_[i].Set(values[static_cast<rapidjson::SizeType>(i)], modifier);
}

int UserData::Record::GetInt(std::string_view field) const {
  const Value* value = GetValue(field);
  // An unknown field reads as 0 here, not as the -1 of Value::GetInt.
  return value ? value->GetInt() : 0;
}

const std::string& UserData::Record::GetString(std::string_view field) const {
  const Value* value = GetValue(field);
  return value ? value->GetString() : kNoText;
}

bool UserData::Record::GetBool(std::string_view field) const {
  const Value* value = GetValue(field);
  return value && value->GetBool();
}

bool UserData::Record::IsFieldDirty(std::string_view field, Modifier modifier) const {
  const Value* value = GetValue(field);
  return value && value->IsDirty(modifier);
}

bool UserData::Record::IsDirty(Modifier modifier) const {
  // A row marked for deletion counts as dirty for every modifier, even if none of its values was
  // written.
  return reserveDeleted_ || std::any_of(values_.begin(), values_.end(),
                                        [&](const Value& value) { return value.IsDirty(modifier); });
}

void UserData::Record::ClearDirty() {
  for (Value& value : values_) value.ClearDirty();
}

// -- Table

void UserData::Table::RegisterField(const std::string& name, ValueType type) {
  // Tables of many users can share one field list. Whoever adds a field takes a copy first, or the
  // field would appear in all of them.
  if (fields_.use_count() > 1) fields_ = std::make_shared<std::vector<Field>>(*fields_);
  fields_->push_back({name, type});
}

int UserData::Table::GetFieldIndex(std::string_view name) const {
  for (size_t i = 0; i < fields_->size(); ++i) {
    if ((*fields_)[i].name == name) return static_cast<int>(i);
  }
  return -1;
}

const UserData::Record* UserData::Table::GetRecord(int key) const {
  auto found = records_.find(key);
  return found == records_.end() ? nullptr : &found->second;
}

UserData::Record* UserData::Table::GetRecord(int key) {
  return const_cast<Record*>(std::as_const(*this).GetRecord(key));
}

const UserData::Record* UserData::Table::GetSingleRecord() const {
  // The row with the highest key, even if it is marked for deletion; SingleRow is the one that
  // looks for a live row.
  return records_.empty() ? nullptr : &records_.rbegin()->second;
}

const UserData::Record* UserData::Table::FindRecord(std::string_view field, int value) const {
  // Goes through the rows in key order and compares latest values. Rows marked for deletion are
  // found too, until ClearDirty removes them.
  for (const auto& [key, record] : records_) {
    const Value* found = record.GetValue(field);
    if (found && found->GetInt() == value) return &record;
  }
  return nullptr;
}

const UserData::Record* UserData::Table::FindRecord(std::string_view field, const std::string& value) const {
  for (const auto& [key, record] : records_) {
    const Value* found = record.GetValue(field);
    if (found && found->GetString() == value) return &record;
  }
  return nullptr;
}

void UserData::Table::AddRecord(int key, const rapidjson::Value& values, Modifier modifier) {
  auto place = records_.lower_bound(key);
  // An existing row is left untouched, so new values for it have to go through Record::Set.
  if (place != records_.end() && place->first == key) return;
  records_
      .emplace_hint(place, std::piecewise_construct, std::forward_as_tuple(key),
                    std::forward_as_tuple(this, key))
      ->second.Set(values, modifier);
}

bool UserData::Table::IsDirty() const {
  return std::any_of(records_.begin(), records_.end(),
                     [](const auto& record) { return record.second.IsDirty(); });
}

void UserData::Table::ClearDirty() {
  // Until now such rows were kept so that the deletion could be noticed. Pointers to them or to
  // their values are dead from here on.
  std::erase_if(records_, [](const auto& record) { return record.second.IsReserveDeleted(); });
  for (auto& [key, record] : records_) record.ClearDirty();
}

// -- UserData

UserData::UserData(std::string userId) : userId_(std::move(userId)) {}

UserData::~UserData() = default;

// Hundreds of friends have the same tables.
void UserData::Init() {
  // One set of empty tables is built at the first call and never freed; only its field lists are
  // used. A deque doesn't move its elements when it grows.
  static const auto* kTables = [] {
    auto* tables = new std::deque<Table>;
    for (const UserDataTableSchema& schema : user_data_schema::kTables) {
      Table& table = tables->emplace_back(std::string(schema.name));
      for (const UserDataField& field : schema.Fields())
        table.RegisterField(std::string(field.name), field.type);
    }
    return tables;
  }();
  for (const Table& known : *kTables) {
    Table* table = MakeTable(known.GetName());
    // A table that already has fields keeps them, so Init may run again on a filled user.
    if (table->GetFieldCount() == 0) table->ShareFields(known);
  }
}

void UserData::InitMyUser() {
  MakeCardCombinationDataList();
}

void UserData::Uninit() {
  player_ = {};
  cards_ = {};
  combinations_ = {};
  recommendation_ = {};
  randomCards_ = {};
  mail_ = {};
  quests_ = {};
  friends_ = {};
  social_ = {};
  magicStones_ = {};
  shops_ = {};
  gacha_ = {};
  leagues_ = {};
  synthesis_ = {};
  items_ = {};
  progress_ = {};
  // Ends every pointer to a table, row or value of this user. The user id stays, and Init has to
  // run before the tables are there again.
  tables_.clear();
}

UserData::Table* UserData::MakeTable(const std::string& name) {
  // The first name is the key, the second goes to the table's constructor. If the table exists it
  // is returned with its rows.
  return &tables_.try_emplace(name, name).first->second;
}

const UserData::Table* UserData::GetTable(std::string_view name) const {
  auto found = tables_.find(name);
  return found == tables_.end() ? nullptr : &found->second;
}

UserData::Table* UserData::GetTable(std::string_view name) {
  return const_cast<Table*>(std::as_const(*this).GetTable(name));
}

const UserData::Record* UserData::GetRecord(std::string_view table, int key) const {
  const Table* found = GetTable(table);
  return found ? found->GetRecord(key) : nullptr;
}

const UserData::Value* UserData::GetValue(std::string_view table, std::string_view field, int key) const {
  const Record* record = GetRecord(table, key);
  return record ? record->GetValue(field) : nullptr;
}

// The results point into the rows, so use them before ClearDirty. The paired value is null if the
// table has no such field, and it need not be dirty itself.
std::vector<UserData::DirtyQueryResult> UserData::QueryDirty(std::string_view table, std::string_view field,
                                                             std::string_view pairedField) const {
  std::vector<DirtyQueryResult> results;
  for (const auto& [key, record] : Rows(table)) {
    if (record.IsFieldDirty(field)) results.push_back({record.GetValue(field), record.GetValue(pairedField)});
  }
  return results;
}

bool UserData::IsDirty() const {
  return std::any_of(tables_.begin(), tables_.end(),
                     [](const auto& table) { return table.second.IsDirty(); });
}

void UserData::ClearDirty() {
  for (auto& [name, table] : tables_) table.ClearDirty();
}

const std::map<int, UserData::Record>& UserData::Rows(std::string_view table) const {
  // Gives callers an empty map to loop over when the table is unknown, so they need no null test.
  static const std::map<int, Record> none;
  const Table* found = GetTable(table);
  return found ? found->GetRecordMap() : none;
}

// The live row with the lowest key: of the live keys 3 and 7 it returns 3, while SingleRow returns
// 7.
const UserData::Record* UserData::FirstRow(std::string_view table) const {
  const auto& rows = Rows(table);
  auto found = std::find_if(rows.begin(), rows.end(), [](const auto& row) { return row.second.IsLive(); });
  return found == rows.end() ? nullptr : &found->second;
}

const UserData::Record* UserData::SingleRow(std::string_view table) const {
  const auto& rows = Rows(table);
  // Searches from the back, so for tables meant to hold one row the one with the highest live key
  // counts.
  auto found = std::find_if(rows.rbegin(), rows.rend(), [](const auto& row) { return row.second.IsLive(); });
  return found == rows.rend() ? nullptr : &found->second;
}

int UserData::SingleInt(std::string_view table, std::string_view field) const {
  const Record* row = SingleRow(table);
  // 0 covers a missing table, row or field alike, so it can't be told from a stored 0.
  return row ? row->GetInt(field) : 0;
}

const std::string& UserData::SingleString(std::string_view table, std::string_view field) const {
  const Record* row = SingleRow(table);
  return row ? row->GetString(field) : kNoText;
}

bool UserData::SingleBool(std::string_view table, std::string_view field) const {
  const Record* row = SingleRow(table);
  return row && row->GetBool(field);
}

bool UserData::IsSingleDirty(std::string_view table, std::string_view field, Modifier modifier) const {
  const Record* row = SingleRow(table);
  // Looks at the live row only, so deleting the last row of a table doesn't show up here.
  return row && row->IsFieldDirty(field, modifier);
}
