/*
 * Turns the text of a comparison into an operator and applies it to two values of one type.
 * ComparedWith does both for a script element: it reads the operator and the number once and is
 * then called with each left value.
 */
#pragma once

#include <string>

#include "game/battle/entity/template_reader.h"

// How scripts compare.
enum BattleCondOperator : int {
  kEqual = 0,
  kLessThan = 1,
  kLessThanOrEqual = 2,
  kGreaterThan = 3,
  kGreaterThanOrEqual = 4,
  kNotEqual = 5,
  kNeverTrue = 6,
};

inline BattleCondOperator ToCondOperator(const std::string& text) {
  constexpr const char* kTexts[] = {"==", "<", "<=", ">", ">=", "!="};
  // The enum values serve as indexes here, so both orders must agree, and kNeverTrue must stay
  // right behind the last real operator.
  for (int i = 0; i < kNeverTrue; ++i) {
    if (text == kTexts[i]) return static_cast<BattleCondOperator>(i);
  }
  return kNeverTrue;
}

template <class T>
bool Operate(const T& left, const T& right, BattleCondOperator comparison) {
  switch (comparison) {
    case kEqual: return left == right;
    case kLessThan: return left < right;
    case kLessThanOrEqual: return left <= right;
    case kGreaterThan: return left > right;
    case kGreaterThanOrEqual: return left >= right;
    case kNotEqual: return left != right;
    case kNeverTrue: return false;
  }
  return false;
}

// The right half of a comparison: the "operator" of an element and a number in another of its attributes.
class ComparedWith {
 public:
  ComparedWith(const TemplateReader& data, const char* attribute)
      : operator_(ToCondOperator(data.Text("operator"))), value_(data.Number(attribute)) {}
  // With "<" and 50 in the element, 49 holds and 50 does not.
  bool operator()(float value) const { return Operate(value, value_, operator_); }

 private:
  BattleCondOperator operator_;
  float value_;
};
