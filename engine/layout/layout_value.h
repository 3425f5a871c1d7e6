#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

namespace engine {

// A number of a layout with what it counts from.
struct Measure {
  enum class Unit : uint8_t { kPoints, kPercent, kParentLess, kScaledParentLess };

  double value = 0;
  Unit unit = Unit::kPoints;
  bool timesUiScale = false;

  float Resolve(float parentExtent, float uiScale) const {
    float number = static_cast<float>(value);
    if (unit == Unit::kPercent) return parentExtent * number / 100;
    if (unit == Unit::kScaledParentLess) return parentExtent / uiScale - number;
    if (timesUiScale) number *= uiScale;
    return unit == Unit::kParentLess ? parentExtent - number : number;
  }
};

// Up to four numbers, or a text, or a picture: a path, or a property list with the name of a frame.
struct LayoutValue {
  std::array<Measure, 4> numbers;
  std::string text, frame;
  bool inLanguageFolder = false;  // the picture

  float GetNumber(size_t i = 0) const { return static_cast<float>(numbers[i].value); }
  int GetInteger() const { return static_cast<int>(numbers[0].value); }
  bool IsTrue() const { return numbers[0].value != 0; }
  Color GetColor() const;
};

enum class ValueType : uint8_t {
  kFlag,
  kInteger,
  kByte,
  kNumber,
  kCount,     // how many of something
  kPoint,     // two plain numbers
  kInsets,    // four
  kLength,    // may be times s, as in the following
  kScale,     // one or two
  kPosition,  // may also be percent of the parent
  kSize,      // or the parent less something
  kColor,
  kText,
  kPicture,
  kChoice,
};

// False leaves the value undefined. Choices are names separated by spaces; the value is the place in them.
bool ParseLayoutValue(std::string_view text, ValueType type, std::string_view choices, LayoutValue& value);

std::vector<std::string_view> SplitLayoutText(std::string_view text, char separator);

}  // namespace engine
