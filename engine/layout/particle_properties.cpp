/*
 * Reads and sets the particle attributes by way of one table. FindParticleProperty turns a name
 * into an index, ParseParticleProperty uses the index to choose the value's type, and
 * SetParticleProperty uses it to find the place in the settings. The index is a position in the
 * table, so it holds only within one build and should not be stored.
 */
#include "engine/layout/particle_properties.h"

#include <iterator>

namespace engine {
namespace {

using S = ParticleSettings;

// One of the three gives the place of the value.
struct Property {
  std::string_view name;
  ValueType type;
  // A function and not a pointer to member, because many places are nested, such as `life.value`,
  // which a single pointer to member can't name.
  float* (*number)(S&) = nullptr;
  ColorF* (*color)(S&) = nullptr;
  Vec2* (*point)(S&) = nullptr;
};

// The three helpers fill in one accessor each and leave the other two null, which is how
// SetParticleProperty tells the kinds apart. Lambdas without captures convert to these plain
// function pointers even in a constant expression.
constexpr Property Number(std::string_view name, float* (*number)(S&)) {
  return {.name = name, .type = ValueType::kNumber, .number = number};
}
constexpr Property Tint(std::string_view name, ColorF* (*color)(S&)) {
  return {.name = name, .type = ValueType::kColor, .color = color};
}
constexpr Property Point(std::string_view name, Vec2* (*point)(S&)) {
  return {.name = name, .type = ValueType::kPoint, .point = point};
}

// To add an attribute with an accessor, a line here is enough. The last two entries have none, so
// SetParticleProperty has its own branches for them.
constexpr Property kProperties[] = {
    Number("duration", [](S& s) { return &s.duration; }),
    Number("rate", [](S& s) { return &s.emissionRate; }),
    Number("life", [](S& s) { return &s.life.value; }),
    Number("life-var", [](S& s) { return &s.life.variance; }),
    Point("position-var", [](S& s) { return &s.positionVariance; }),
    Number("angle", [](S& s) { return &s.angle.value; }),
    Number("angle-var", [](S& s) { return &s.angle.variance; }),
    Number("start-size", [](S& s) { return &s.startSize.value; }),
    Number("start-size-var", [](S& s) { return &s.startSize.variance; }),
    Number("end-size", [](S& s) { return &s.endSize.value; }),
    Number("end-size-var", [](S& s) { return &s.endSize.variance; }),
    Tint("start-color", [](S& s) { return &s.startColor.value; }),
    Tint("start-color-var", [](S& s) { return &s.startColor.variance; }),
    Tint("end-color", [](S& s) { return &s.endColor.value; }),
    Tint("end-color-var", [](S& s) { return &s.endColor.variance; }),
    Number("start-spin", [](S& s) { return &s.startSpin.value; }),
    Number("start-spin-var", [](S& s) { return &s.startSpin.variance; }),
    Number("end-spin", [](S& s) { return &s.endSpin.value; }),
    Number("end-spin-var", [](S& s) { return &s.endSpin.variance; }),
    Point("gravity", [](S& s) { return &s.gravity; }),
    Number("speed", [](S& s) { return &s.speed.value; }),
    Number("speed-var", [](S& s) { return &s.speed.variance; }),
    Number("tangential", [](S& s) { return &s.tangentialAcceleration.value; }),
    Number("tangential-var", [](S& s) { return &s.tangentialAcceleration.variance; }),
    Number("radial", [](S& s) { return &s.radialAcceleration.value; }),
    Number("radial-var", [](S& s) { return &s.radialAcceleration.variance; }),
    Number("start-radius", [](S& s) { return &s.startRadius.value; }),
    Number("start-radius-var", [](S& s) { return &s.startRadius.variance; }),
    Number("end-radius", [](S& s) { return &s.endRadius.value; }),
    Number("end-radius-var", [](S& s) { return &s.endRadius.variance; }),
    Number("rotate-per-second", [](S& s) { return &s.degreesPerSecond.value; }),
    Number("rotate-per-second-var", [](S& s) { return &s.degreesPerSecond.variance; }),
    {"particles", ValueType::kCount},
    {"mode", ValueType::kChoice},
};

}  // namespace

// Compares whole names, case included, one after the other.
int FindParticleProperty(std::string_view name) {
  for (size_t i = 0; i < std::size(kProperties); ++i) {
    if (kProperties[i].name == name) return static_cast<int>(i);
  }
  return -1;
}

// The index must come from a successful find, as -1 is not caught here. The two choices belong to
// "mode", the table's one kChoice entry, but are handed over for each type.
bool ParseParticleProperty(int index, std::string_view text, LayoutValue& value) {
  return ParseLayoutValue(text, kProperties[index].type, "gravity radius", value);
}

// Expects a value that was parsed with the same index, since the index alone decides how its
// numbers are read. Colours are written in layouts from 0 to 255 and kept from 0 to 1, so 51
// becomes 0.2.
void SetParticleProperty(ParticleSettings& settings, int index, const LayoutValue& value) {
  const Property& property = kProperties[index];
  if (property.number) {
    *property.number(settings) = value.GetNumber();
  } else if (property.color) {
    *property.color(settings) = {value.GetNumber(0) / 255, value.GetNumber(1) / 255, value.GetNumber(2) / 255,
                                 value.GetNumber(3) / 255};
  } else if (property.point) {
    *property.point(settings) = {value.GetNumber(0), value.GetNumber(1)};
  } else if (property.type == ValueType::kCount) {
    settings.count = value.GetInteger();
  } else {
    // What has no accessor and is no count ends up here. In the table that is "mode" alone;
    // another such entry would need its own branch above.
    settings.radiusMode = value.IsTrue();
  }
}

}  // namespace engine
