/*
 * Parses the short expressions of scripts once and computes them on demand. Each word becomes a
 * ScriptValue, either a typed literal or the name of a variable, and the two interpreters split an
 * expression around its operator into two such values. Compute and CompareResult look the
 * variables up for the entity they are given, so the results follow its current state.
 */
#include "game/battle/script/interpreters.h"

#include <algorithm>
#include <limits>

#include "game/app/util_text.h"
#include "game/battle/entity/battle_math.h"

namespace {

std::string Trimmed(std::string text) {
  Util::Trim(text);
  return text;
}

bool IsLetter(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// Saturates instead of wrapping: 3000000000 becomes 2147483647.
int ToNearestInt(long long number) {
  return static_cast<int>(
      std::clamp<long long>(number, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

int ComputeInt(long long left, long long right, char sign) {
  long long result = 0;
  switch (sign) {
    case '+': result = left + right; break;
    case '-': result = left - right; break;
    case '*': result = left * right; break;
    // The cast cuts the fraction of the random part: "1 ~ 4" with a draw of 0.5 gives 1 + 1 = 2.
    case '~': result = left + static_cast<long long>(Uniform() * static_cast<double>(right - left)); break;
  }
  return ToNearestInt(result);
}

float ComputeFloat(float left, float right, char sign) {
  switch (sign) {
    case '+': return left + right;
    case '-': return left - right;
    case '*': return left * right;
    case '/': return Ratio(left, right, 0);
    default: return left + (right - left) * Uniform();
  }
}

}  // namespace

bool ScriptString::IsStringType(const std::string& word) {
  return word.find('\'') != word.npos;
}

bool ScriptString::IsVarType(const std::string& word) {
  // One letter anywhere is enough, so "1e5" is a name and not a number.
  return !IsStringType(word) && std::ranges::any_of(word, IsLetter);
}

Variable::Kind ScriptString::GetVariableDataType(const std::string& word) {
  if (word.empty() || IsVarType(word)) return Variable::kNone;
  if (IsStringType(word)) return Variable::kText;
  return word.find('.') != word.npos ? Variable::kFloat : Variable::kInt;
}

ScriptValue::ScriptValue(const std::string& word) {
  switch (ScriptString::GetVariableDataType(word)) {
    case Variable::kFloat: literal_ = Util::Str2Float(word); break;
    case Variable::kInt: literal_ = ToNearestInt(std::strtoll(word.c_str(), nullptr, 10)); break;
    case Variable::kText: literal_ = word; break;
    case Variable::kNone: name_ = word; break;
  }
}

Variable ScriptValue::Get(const BattleEntity* entity) const {
  return name_.empty() ? literal_ : VariableStorageHelper::GetVariable(name_, entity);
}

ScriptArithmeticInterpretor::ScriptArithmeticInterpretor(const std::string& assignment) {
  const size_t equals = assignment.find('=');
  if (equals == assignment.npos) return;
  varName_ = Trimmed(assignment.substr(0, equals));
  const std::string value = Trimmed(assignment.substr(equals + 1));

  // A text in apostrophes is not searched for operators, so 'a-b' stays whole.
  const bool isText = value.starts_with('\'') && value.ends_with('\'');
  // The first operator splits the value and the rest goes to the right side: "-5 + 3" gives -5 and
  // 3, "hp - -1" gives hp and -1.
  const size_t sign =
      isText ? value.npos : value.find_first_of("+-/*~", 1);  // a minus in front is no operator
  left_ = ScriptValue(Trimmed(value.substr(0, sign)));
  if (sign == value.npos) return;
  operator_ = value[sign];
  right_ = ScriptValue(Trimmed(value.substr(sign + 1)));
}

Variable ScriptArithmeticInterpretor::Compute(const BattleEntity* entity) const {
  const Variable left = left_.Get(entity);
  if (operator_ == 0) return left;
  const Variable right = right_.Get(entity);
  // Division is left to the floats, so 1 / 2 gives 0.5 and not 0; one float operand also makes the
  // whole result a float.
  if (operator_ != '/' && left.Type() != Variable::kFloat && right.Type() != Variable::kFloat) {
    return ComputeInt(left.ToInt(), right.ToInt(), operator_);
  }
  return ComputeFloat(left.ToFloat(), right.ToFloat(), operator_);
}

ScriptComparisonInterpretor::ScriptComparisonInterpretor(const std::string& expression) {
  const size_t begin = expression.find_first_of("<=>!");
  if (begin == expression.npos) return;
  // Takes a following "=" into the operator, so "hits >= 3" is cut into hits, ">=" and 3. A single
  // "=" matches no operator and the comparison is never true.
  const size_t end = expression.compare(begin + 1, 1, "=") == 0 ? begin + 2 : begin + 1;
  left_ = ScriptValue(Trimmed(expression.substr(0, begin)));
  right_ = ScriptValue(Trimmed(expression.substr(end)));
  operator_ = ToCondOperator(expression.substr(begin, end - begin));
}

bool ScriptComparisonInterpretor::CompareResult(const BattleEntity* entity) const {
  // Testing the operator first spares the lookups for an expression that made no sense.
  return operator_ != kNeverTrue && Operate(left_.Get(entity), right_.Get(entity), operator_);
}
