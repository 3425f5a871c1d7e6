#pragma once

#include <map>
#include <string>
#include <variant>

class BattleEntity;

// A value of a battle script: a float, an integer, a text, or nothing yet. The first value settles the kind;
// later ones are converted to it, or ignored where a text meets a number.
class Variable {
 public:
  enum Kind : int { kFloat = 0, kInt = 1, kText = 5, kNone = 6 };

  Variable() = default;
  Variable(float value) : value_(value) {}
  Variable(int value) : value_(value) {}
  Variable(const std::string& text);  // a text in apostrophes loses them
  Variable(const char* text) : Variable(std::string(text)) {}

  Kind Type() const;
  float ToFloat() const;  // 0 when it is no number
  int ToInt() const;      // what does not fit becomes the nearest integer that does
  std::string ToText() const;

  // What scripts call assignment.
  void Assign(const Variable& other);

  // As scripts compare: by the kind of the left side. A text is never unequal, less or greater.
  bool operator==(const Variable& other) const;
  bool operator!=(const Variable& other) const;
  bool operator<(const Variable& other) const;
  bool operator<=(const Variable& other) const;
  bool operator>(const Variable& other) const;
  bool operator>=(const Variable& other) const;

 private:
  template <class Comparison>
  bool Compare(const Variable& other, Comparison comparison) const;

  std::variant<std::monostate, float, int, std::string> value_;
};

// The named values of one entity, or of the whole battle.
class BattleVariableStorage {
 public:
  bool IsExist(const std::string& name) const { return values_.contains(name); }
  Variable GetVar(const std::string& name) const;  // an empty one when there is none
  float GetFloat(const std::string& name) const { return GetVar(name).ToFloat(); }
  int GetInt(const std::string& name) const { return GetVar(name).ToInt(); }
  std::string GetStr(const std::string& name) const { return GetVar(name).ToText(); }
  // Makes the variable, or assigns to it.
  void Set(const std::string& name, const Variable& value) { values_[name].Assign(value); }

 private:
  std::map<std::string, Variable> values_;
};

// Variables by name as scripts see them: the battle's own hide those of an entity.
class VariableStorageHelper {
 public:
  static bool IsExist(const std::string& name, const BattleEntity* entity);
  static Variable GetVariable(const std::string& name, const BattleEntity* entity);
  static float GetFloat(const std::string& name, const BattleEntity* entity);
  static int GetInt(const std::string& name, const BattleEntity* entity);
  static std::string GetStr(const std::string& name, const BattleEntity* entity);
  // Never makes a variable.
  static void SetToExistVar(const std::string& name, const Variable& value, BattleEntity* entity);
};

// The variables of one entity, or with `global` those of the battle.
class BattleVariablePropertyHelper {
 public:
  explicit BattleVariablePropertyHelper(BattleEntity* entity) : entity_(entity) {}

  void Set(const std::string& name, const Variable& value, bool global);
  Variable Get(const std::string& name, bool global) const;

 private:
  BattleVariableStorage* GetStorage(bool global) const;

  BattleEntity* entity_;
};
