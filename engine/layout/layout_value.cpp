/*
 * Turns the text of one layout value into numbers or strings, by the rules of its type.
 * ParseLayoutValue picks the parser; single numbers, flags and choices land in the first number,
 * measures and colours fill several. The parsers write as they go and don't reset units or flags,
 * so they need a fresh LayoutValue, and after a false its content is of no use.
 */
#include "engine/layout/layout_value.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {
namespace {

// Nothing in a game is larger; what is would only overflow somewhere else.
constexpr double kLargestNumber = 1e6, kLargestCount = 10000;

// The whole text must be the number: "12px", an empty text, a leading space or a plus sign fail,
// as does a number too large for T.
template <class T>
bool ParseWhole(std::string_view text, T& number) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

// The comparison also refuses "nan" and "inf", which from_chars accepts.
bool ParseNumber(std::string_view text, double& number) {
  return ParseWhole(text, number) && std::abs(number) <= kLargestNumber;
}

// Parsed as int, so "2.5" fails at the point. A double holds each int exactly, and GetInteger
// gives back the same number.
bool ParseInteger(std::string_view text, double& number) {
  int integer = 0;
  if (!ParseWhole(text, integer)) return false;
  number = integer;
  return true;
}

// "12", "12s", and where the type allows them "50%", "parent-20", "parent-20s" and "parent/s-20".
bool ParseMeasure(std::string_view text, ValueType type, Measure& measure) {
  constexpr std::string_view kParent = "parent-", kScaledParent = "parent/s-";
  // No trailing "s" is taken here, as Resolve already divides by the scale: with a parent of 400
  // and a scale of 2, "parent/s-20" is 180, while "parent-20s" is 360.
  if (type == ValueType::kSize && text.starts_with(kScaledParent)) {
    measure.unit = Measure::Unit::kScaledParentLess;
    return ParseNumber(text.substr(kScaledParent.size()), measure.value);
  }
  if (type == ValueType::kSize && text.starts_with(kParent)) {
    measure.unit = Measure::Unit::kParentLess;
    text.remove_prefix(kParent.size());
  } else if ((type == ValueType::kSize || type == ValueType::kPosition) && text.ends_with('%')) {
    measure.unit = Measure::Unit::kPercent;
    text.remove_suffix(1);
  }
  // Percent and "s" exclude each other: "50s%" keeps its "s" and then fails as a number.
  if (measure.unit != Measure::Unit::kPercent && text.ends_with('s')) {
    measure.timesUiScale = true;
    text.remove_suffix(1);
  }
  return ParseNumber(text, measure.value);
}

bool ParseMeasures(std::string_view text, ValueType type, size_t count, LayoutValue& value) {
  std::vector<std::string_view> parts = SplitLayoutText(text, ' ');
  // A single scale counts for both axes: "2" is read as "2 2".
  if (type == ValueType::kScale && parts.size() == 1) parts.push_back(parts[0]);
  if (parts.size() != count) return false;
  for (size_t i = 0; i < count; ++i) {
    if (!ParseMeasure(parts[i], type, value.numbers[i])) return false;
  }
  return true;
}

// "#rrggbb" or "#rrggbbaa"
bool ParseColor(std::string_view text, LayoutValue& value) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
  // Opaque unless a fourth pair of digits overwrites it: "#ff8000" gives 255, 128, 0 and 255.
  value.numbers[3].value = 255;
  for (size_t i = 0; 2 * i + 1 < text.size(); ++i) {
    const char* digits = text.data() + 2 * i + 1;
    unsigned part = 0;
    // Comparing the end makes sure that both characters are hex digits; "0g" would stop after one.
    if (std::from_chars(digits, digits + 2, part, 16).ptr != digits + 2) return false;
    value.numbers[i].value = part;
  }
  return true;
}

bool ParsePicture(std::string_view text, LayoutValue& value) {
  // Without a '#' the path is the whole text and the frame is empty; the limits keep substr within
  // the text. "#name" fails, having no path.
  size_t hash = std::min(text.find('#'), text.size());
  value.text = text.substr(0, hash);
  value.frame = text.substr(std::min(hash + 1, text.size()));
  return !value.text.empty();
}

// The place counts from 0, so in "false true" the flag "true" becomes 1.
bool ParseChoice(std::string_view text, std::string_view choices, double& place) {
  std::vector<std::string_view> names = SplitLayoutText(choices, ' ');
  auto found = std::find(names.begin(), names.end(), text);
  place = static_cast<double>(found - names.begin());
  return found != names.end();
}

}  // namespace

// Leaves out the fourth number, the alpha. The casts need numbers from 0 to 255, as ParseColor
// gives them.
Color LayoutValue::GetColor() const {
  return {static_cast<uint8_t>(numbers[0].value), static_cast<uint8_t>(numbers[1].value),
          static_cast<uint8_t>(numbers[2].value)};
}

// Empty parts are dropped, so repeated spaces do no harm. The parts point into the given text,
// which must outlive them.
std::vector<std::string_view> SplitLayoutText(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  while (!text.empty()) {
    size_t end = std::min(text.find(separator), text.size());
    if (end > 0) parts.push_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return parts;
}

bool ParseLayoutValue(std::string_view text, ValueType type, std::string_view choices, LayoutValue& value) {
  // Refers into the value, so the range checks below see what the parser has just written.
  double& first = value.numbers[0].value;
  switch (type) {
    case ValueType::kFlag: return ParseChoice(text, "false true", first);
    case ValueType::kInteger: return ParseInteger(text, first);
    case ValueType::kByte: return ParseInteger(text, first) && first >= 0 && first <= 255;
    case ValueType::kNumber: return ParseNumber(text, first);
    case ValueType::kCount: return ParseInteger(text, first) && first >= 0 && first <= kLargestCount;
    case ValueType::kLength: return ParseMeasures(text, type, 1, value);
    case ValueType::kPoint:
    case ValueType::kScale:
    case ValueType::kPosition:
    case ValueType::kSize: return ParseMeasures(text, type, 2, value);
    case ValueType::kInsets: return ParseMeasures(text, type, 4, value);
    case ValueType::kColor: return ParseColor(text, value);
    case ValueType::kText: value.text = text; return true;
    case ValueType::kPicture: return ParsePicture(text, value);
    case ValueType::kChoice: return ParseChoice(text, choices, first);
  }
  return false;
}

}  // namespace engine
