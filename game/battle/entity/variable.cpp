/*
 * Holds script values whose kind is settled by the first assignment, and finds them by name.
 * Assignment and comparison both convert the right side to the kind of the left. Lookups by name
 * go through FindStorage, which asks the battle's storage before the entity's, while the property
 * helper goes straight to the storage its flag names. Reading an unknown name gives an empty value
 * and creates nothing.
 */
#include "game/battle/entity/variable.h"

#include <cmath>

#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/battle_playground.h"

Variable::Variable(const std::string& text) : value_(text) {
  // One apostrophe anywhere is enough to cut the first and last characters, so 'fire' becomes
  // fire. A lone apostrophe becomes an empty text.
  if (text.find('\'') != text.npos) value_ = text.size() < 2 ? "" : text.substr(1, text.size() - 2);
}

Variable::Kind Variable::Type() const {
  // Must stand in the order of the variant's alternatives, because the numbers of the kinds are
  // not its indexes.
  constexpr Kind kKinds[] = {kNone, kFloat, kInt, kText};
  return kKinds[value_.index()];
}

float Variable::ToFloat() const {
  if (const float* number = std::get_if<float>(&value_)) return *number;
  if (const int* number = std::get_if<int>(&value_)) return static_cast<float>(*number);
  return 0;
}

int Variable::ToInt() const {
  if (const int* number = std::get_if<int>(&value_)) return *number;
  // The colons are needed, as the member of the same name hides the free function.
  if (const float* number = std::get_if<float>(&value_)) return ::ToInt(*number);
  return 0;
}

std::string Variable::ToText() const {
  const std::string* text = std::get_if<std::string>(&value_);
  return text ? *text : "";
}

void Variable::Assign(const Variable& other) {
  const bool otherIsNumber = other.Type() == kFloat || other.Type() == kInt;
  // An empty variable takes over value and kind. After that a float variable given the integer 3
  // stores 3.0, and a text or an empty value leaves a number as it was.
  switch (Type()) {
    case kNone: value_ = other.value_; break;
    case kFloat:
      if (otherIsNumber) value_ = other.ToFloat();
      break;
    case kInt:
      if (otherIsNumber) value_ = other.ToInt();
      break;
    case kText:
      if (other.Type() == kText) value_ = other.value_;
      break;
  }
}

// The right side needn't be a number when the left is one: a text or an empty value then counts as
// 0. An empty left side equals nothing, not even another empty one.
bool Variable::operator==(const Variable& other) const {
  switch (Type()) {
    case kInt: return ToInt() == other.ToInt();
    // The tolerance is absolute and matters for small values. Between two floats of 1 or more the
    // gaps are at least this wide, so there it means exact equality.
    case kFloat: return std::abs(ToFloat() - other.ToFloat()) < 0x1p-23f;
    case kText: return other.Type() == kText && ToText() == other.ToText();
    case kNone: return false;
  }
  return false;
}

template <class Comparison>
bool Variable::Compare(const Variable& other, Comparison comparison) const {
  // Without a number on both sides the answer is false, so != is not the reverse of ==: for the
  // texts a and b both are false.
  if (other.Type() != kFloat && other.Type() != kInt) return false;
  if (Type() == kFloat) return comparison(ToFloat(), other.ToFloat());
  return Type() == kInt && comparison(ToInt(), other.ToInt());
}

bool Variable::operator!=(const Variable& other) const {
  return Compare(other, [](auto a, auto b) { return a != b; });
}
bool Variable::operator<(const Variable& other) const {
  return Compare(other, [](auto a, auto b) { return a < b; });
}
bool Variable::operator<=(const Variable& other) const {
  return Compare(other, [](auto a, auto b) { return a <= b; });
}
bool Variable::operator>(const Variable& other) const {
  return Compare(other, [](auto a, auto b) { return a > b; });
}
bool Variable::operator>=(const Variable& other) const {
  return Compare(other, [](auto a, auto b) { return a >= b; });
}

Variable BattleVariableStorage::GetVar(const std::string& name) const {
  const auto found = values_.find(name);
  return found == values_.end() ? Variable() : found->second;
}

namespace {

BattleVariableStorage* GetGlobal() {
  BattlePlayground* playground = BattlePlayground::Get();
  return playground ? &playground->GetVariables() : nullptr;
}

// Where the name stands: the battle's variables first.
const BattleVariableStorage* FindStorage(const std::string& name, const BattleEntity* entity) {
  // Without an entity the search covers the battle's variables alone, which BattleVariable uses to
  // learn whether a name belongs to the battle.
  const BattleVariableStorage* global = GetGlobal();
  if (global && global->IsExist(name)) return global;
  return entity && entity->GetVariables().IsExist(name) ? &entity->GetVariables() : nullptr;
}

}  // namespace

bool VariableStorageHelper::IsExist(const std::string& name, const BattleEntity* entity) {
  return FindStorage(name, entity) != nullptr;
}

Variable VariableStorageHelper::GetVariable(const std::string& name, const BattleEntity* entity) {
  const BattleVariableStorage* storage = FindStorage(name, entity);
  return storage ? storage->GetVar(name) : Variable();
}

float VariableStorageHelper::GetFloat(const std::string& name, const BattleEntity* entity) {
  return GetVariable(name, entity).ToFloat();
}
int VariableStorageHelper::GetInt(const std::string& name, const BattleEntity* entity) {
  return GetVariable(name, entity).ToInt();
}
std::string VariableStorageHelper::GetStr(const std::string& name, const BattleEntity* entity) {
  return GetVariable(name, entity).ToText();
}

void VariableStorageHelper::SetToExistVar(const std::string& name, const Variable& value,
                                          BattleEntity* entity) {
  // This check also protects the choice below: if the battle doesn't know the name, the entity
  // must exist and have it.
  if (!IsExist(name, entity)) return;
  BattleVariableStorage* global = GetGlobal();
  (global && global->IsExist(name) ? *global : entity->GetVariables()).Set(name, value);
}

void BattleVariablePropertyHelper::Set(const std::string& name, const Variable& value, bool global) {
  if (BattleVariableStorage* storage = GetStorage(global)) storage->Set(name, value);
}

Variable BattleVariablePropertyHelper::Get(const std::string& name, bool global) const {
  const BattleVariableStorage* storage = GetStorage(global);
  return storage ? storage->GetVar(name) : Variable();
}

BattleVariableStorage* BattleVariablePropertyHelper::GetStorage(bool global) const {
  // Null is possible only for the battle's storage, when there is no playground; Set then does
  // nothing and Get gives an empty value. For the other storage the entity must exist.
  return global ? GetGlobal() : &entity_->GetVariables();
}
