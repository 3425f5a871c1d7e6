#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/layout_value.h"

namespace engine {

// The parsed form of a layout file. It knows nothing of window, parent, language or speed, so one serves
// every instance.

// In the order in which they are set: a picture brings a size with it, a colour reaches a button's title.
enum class PropertyId : uint8_t {
  kParticles,  // one of many, see particle_properties.h
  kAdditive,
  kPicture,
  kPictureHighlighted,
  kPictureDisabled,
  kSlice,
  kFont,
  kFontSize,
  kAlign,
  kVerticalAlign,
  kOutline,
  kShrink,
  kDimensions,
  kText,
  kAnchor,
  kSize,
  kScale,
  kRotation,
  kPosition,
  kVisible,
  kOpacity,
  kGroupOpacity,
  kColor,
  kTitleColor,
  kTag,
  kZ,
  kTouch,
  kEnabled,
  kDirection,
  kBounce,
  kClip,
  kSequence,  // of a nested file; only keys have it
};

struct LayoutProperty {
  PropertyId id{};
  int particleProperty = 0;
  LayoutValue value;
};

struct CustomProperty {
  enum class Type : uint8_t { kFloat, kInt, kString, kBool };
  Type type{};
  std::string name;
  LayoutValue value;
};

// Where positions count from.
struct LayoutCorner {
  bool right = false, top = false;
};

struct LayoutElement {
  std::string className;  // "" for a nested file
  std::string source;     // the nested file
  std::string member, selector;
  unsigned events = 32;  // touch up inside
  LayoutCorner corner;
  bool language = false;                   // pictures are those of the player's language
  std::vector<LayoutProperty> properties;  // sorted by id
  std::vector<CustomProperty> custom;      // as they stand in the file
  std::vector<int> keyed;                  // what sequences move: places in LayoutFile::keyed
  std::vector<LayoutElement> children;
  int line = 0;
};

enum class Easing : uint8_t { kInstant, kLinear, kIn, kOut, kInOut, kBack, kBounce };

struct LayoutKey {
  float time = 0;
  std::array<Measure, 3> numbers;  // the first one of a picture or a sequence is its place in KeyedProperty
  Easing easing = Easing::kLinear;
};

// A property of one node that some sequence moves.
struct KeyedProperty {
  PropertyId id{};
  LayoutCorner corner;
  std::vector<LayoutValue> pictures;
  std::vector<std::string> sequences;
};

struct LayoutTrack {
  int keyed = 0;  // its place in LayoutFile::keyed
  std::vector<LayoutKey> keys;
};

struct LayoutSound {
  float time = 0;
  std::string name;
};

struct LayoutSequence {
  std::string name;
  float length = 0;
  int next = -1;
  bool keeps = false;               // what it does not move stays as it is
  bool isCut = false;               // it ends before its keys do
  std::vector<LayoutTrack> tracks;  // sorted by what they move
  std::vector<LayoutSound> sounds;
};

struct LayoutFile {
  LayoutElement root;
  std::vector<KeyedProperty> keyed;
  std::vector<LayoutSequence> sequences;
  int autoPlay = -1;

  int FindSequence(std::string_view name) const {
    for (size_t i = 0; i < sequences.size(); ++i) {
      if (sequences[i].name == name) return static_cast<int>(i);
    }
    return -1;
  }
};

}  // namespace engine
