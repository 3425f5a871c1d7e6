#pragma once

#include <string>

#include "game/battle/entity/variable.h"
#include "game/battle/script/operate.h"

// What the words of a script are.
namespace ScriptString {

bool IsStringType(const std::string& word);  // a text in apostrophes
bool IsVarType(const std::string& word);     // the name of a variable
Variable::Kind GetVariableDataType(const std::string& word);

}  // namespace ScriptString

// One value in a script: a literal, or a variable that is looked up at each use.
class ScriptValue {
 public:
  ScriptValue() = default;
  explicit ScriptValue(const std::string& word);
  Variable Get(const BattleEntity* entity) const;

 private:
  std::string name_;  // "" for a literal
  Variable literal_;
};

// An assignment with at most one operator: "hp = hp - 1", "pause = 0.5 ~ 2" (a random number between them).
class ScriptArithmeticInterpretor {
 public:
  explicit ScriptArithmeticInterpretor(const std::string& assignment);
  const std::string& GetVarName() const { return varName_; }
  Variable Compute(const BattleEntity* entity) const;  // an empty one when the script makes no sense

 private:
  std::string varName_;
  ScriptValue left_, right_;
  char operator_ = 0;  // none: the left value alone
};

// A comparison: "hits >= 3", "name == 'boss'".
class ScriptComparisonInterpretor {
 public:
  explicit ScriptComparisonInterpretor(const std::string& expression);
  bool CompareResult(const BattleEntity* entity) const;

 private:
  ScriptValue left_, right_;
  BattleCondOperator operator_ = kNeverTrue;
};
