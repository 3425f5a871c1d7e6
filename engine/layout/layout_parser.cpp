/*
 * Turns the XML text of a layout into a LayoutFile and collects mistakes with their lines.
 * Sequences are read first, then the elements recursively from the root; the keys inside an
 * element add tracks to the sequences by name. Tables say which attributes a node class takes and
 * how their values are parsed. A bad attribute, key or child is reported and left out while the
 * rest is still read. Only broken XML or a nested file as the root gives no result.
 */
#include "engine/layout/layout_parser.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <pugixml.hpp>

#include "engine/layout/node_class.h"
#include "engine/layout/particle_properties.h"

namespace engine {
namespace {

// The root has depth 1, so elements at depth 64 are still read and their children refused. This
// bounds the recursion of ReadElement.
constexpr int kDeepestElement = 64;

// One row of an attribute table: the name in the file, the property it sets, how its value is
// parsed and a bit mask of node classes. For a choice the words are separated by spaces, and a
// word's place among them becomes its number.
struct Attribute {
  std::string_view name;
  PropertyId id;
  ValueType type;
  unsigned classes;  // that take it
  std::string_view choices = {};
};

constexpr unsigned kPictureNodes = kSpriteNode | kNineSliceNode | kControlButtonNode | kParticleNode;
constexpr unsigned kLabelNodes = kTextLabelNode | kBitmapLabelNode;

// Searched by name only and the first hit counts, so a name may stand here once. Two names may
// lead to one property, as "outline" and "title-outline" do for labels and buttons.
constexpr Attribute kAttributes[] = {
    {"additive", PropertyId::kAdditive, ValueType::kFlag, kSpriteNode | kParticleNode},
    {"picture", PropertyId::kPicture, ValueType::kPicture, kPictureNodes},
    {"picture-highlighted", PropertyId::kPictureHighlighted, ValueType::kPicture, kControlButtonNode},
    {"picture-disabled", PropertyId::kPictureDisabled, ValueType::kPicture, kControlButtonNode},
    {"slice", PropertyId::kSlice, ValueType::kInsets, kNineSliceNode | kControlButtonNode},
    {"font", PropertyId::kFont, ValueType::kText, kLabelNodes | kControlButtonNode},
    {"font-size", PropertyId::kFontSize, ValueType::kLength, kTextLabelNode | kControlButtonNode},
    {"align", PropertyId::kAlign, ValueType::kChoice, kLabelNodes, "left center right"},
    {"valign", PropertyId::kVerticalAlign, ValueType::kChoice, kTextLabelNode, "top middle bottom"},
    {"outline", PropertyId::kOutline, ValueType::kColor, kTextLabelNode},
    {"title-outline", PropertyId::kOutline, ValueType::kColor, kControlButtonNode},
    {"shrink", PropertyId::kShrink, ValueType::kFlag, kTextLabelNode},
    {"dimensions", PropertyId::kDimensions, ValueType::kSize, kLabelNodes},
    {"text", PropertyId::kText, ValueType::kText, kLabelNodes},
    {"anchor", PropertyId::kAnchor, ValueType::kPoint, kAnyNode},
    {"size", PropertyId::kSize, ValueType::kSize, kAnyNode & ~kLabelNodes},
    {"view-size", PropertyId::kSize, ValueType::kSize, kScrollViewNode},
    {"scale", PropertyId::kScale, ValueType::kScale, kAnyNode},
    {"rotation", PropertyId::kRotation, ValueType::kNumber, kAnyNode},
    {"position", PropertyId::kPosition, ValueType::kPosition, kAnyNode},
    {"visible", PropertyId::kVisible, ValueType::kFlag, kAnyNode},
    {"opacity", PropertyId::kOpacity, ValueType::kByte, kAnyNode},
    {"group-opacity", PropertyId::kGroupOpacity, ValueType::kByte, kAnyNode},
    {"color", PropertyId::kColor, ValueType::kColor, kAnyNode},
    {"title-color", PropertyId::kTitleColor, ValueType::kColor, kControlButtonNode},
    {"tag", PropertyId::kTag, ValueType::kInteger, kAnyNode},
    {"z", PropertyId::kZ, ValueType::kInteger, kAnyNode},
    {"touch", PropertyId::kTouch, ValueType::kFlag, kLayerNode | kControlButtonNode | kScrollViewNode},
    {"enabled", PropertyId::kEnabled, ValueType::kFlag, kControlButtonNode},
    {"direction", PropertyId::kDirection, ValueType::kChoice, kScrollViewNode, "horizontal vertical both"},
    {"bounce", PropertyId::kBounce, ValueType::kFlag, kScrollViewNode},
    {"clip", PropertyId::kClip, ValueType::kFlag, kScrollViewNode},
};

// `frame` goes with `atlas`.
struct FrameAttribute {
  std::string_view name;
  PropertyId picture;
  unsigned classes;
};
// Each of these sets the same property as its "picture" counterpart, but with an atlas and a frame
// instead of a single picture.
constexpr FrameAttribute kFrameAttributes[] = {
    {"frame", PropertyId::kPicture, kPictureNodes},
    {"frame-highlighted", PropertyId::kPictureHighlighted, kControlButtonNode},
    {"frame-disabled", PropertyId::kPictureDisabled, kControlButtonNode},
};

struct CustomAttribute {
  std::string_view prefix;
  CustomProperty::Type type;
  ValueType valueType;
};
// The type is part of the attribute's name: "float.speed" becomes a float property called "speed".
constexpr CustomAttribute kCustomAttributes[] = {
    {"float.", CustomProperty::Type::kFloat, ValueType::kNumber},
    {"int.", CustomProperty::Type::kInt, ValueType::kInteger},
    {"string.", CustomProperty::Type::kString, ValueType::kText},
    {"bool.", CustomProperty::Type::kBool, ValueType::kFlag},
};

// A button's titles go through its loader like custom properties.
constexpr std::pair<std::string_view, const char*> kTitleAttributes[] = {
    {"title", "title|1"}, {"title-highlighted", "title|2"}, {"title-disabled", "title|3"}};

// What keys can move, kept apart from kAttributes because it is a smaller set and has "sequence"
// besides. KeyedNode needs a case in Write for each id here, and one in Read unless 0 is the right
// start.
constexpr Attribute kKeyAttributes[] = {
    {"visible", PropertyId::kVisible, ValueType::kFlag, kAnyNode},
    {"position", PropertyId::kPosition, ValueType::kPosition, kAnyNode},
    {"scale", PropertyId::kScale, ValueType::kScale, kAnyNode},
    {"rotation", PropertyId::kRotation, ValueType::kNumber, kAnyNode},
    {"opacity", PropertyId::kOpacity, ValueType::kByte, kAnyNode},
    {"group-opacity", PropertyId::kGroupOpacity, ValueType::kByte, kAnyNode},
    {"color", PropertyId::kColor, ValueType::kColor, kAnyNode},
    {"picture", PropertyId::kPicture, ValueType::kPicture, kSpriteNode | kNineSliceNode | kControlButtonNode},
    {"sequence", PropertyId::kSequence, ValueType::kText, kAnyNode},
};

// Of a game class nothing is known here, so it may be any.
NodeClass GetNodeClass(std::string_view className) {
  // Names are compared exactly. A name that is not listed ends in kAnyNode, and so does the empty
  // one of a nested file; such elements pass the class check of each attribute.
  static constexpr std::pair<std::string_view, NodeClass> kEngineClasses[] = {
      {"Node", kPlainNode},
      {"SpriteBatchNode", kPlainNode},
      {"ParticleBatchNode", kPlainNode},
      {"Layer", kLayerNode},
      {"ColorLayer", kLayerNode},
      {"Sprite", kSpriteNode},
      {"NineSlice", kNineSliceNode},
      {"TextLabel", kTextLabelNode},
      {"BitmapLabel", kBitmapLabelNode},
      {"ControlButton", kControlButtonNode},
      {"ScrollView", kScrollViewNode},
      {"ParticleSystem", kParticleNode},
  };
  for (const auto& [name, nodeClass] : kEngineClasses) {
    if (name == className) return nodeClass;
  }
  return kAnyNode;
}

// Works for tables whose rows have a `name`; null when there is no such row.
template <class T>
const T* FindByName(const T* begin, const T* end, std::string_view name) {
  const T* found = std::find_if(begin, end, [&](const T& each) { return each.name == name; });
  return found == end ? nullptr : found;
}

// Serves a single Parse: the file, the line starts and the list of mistakes build up in its
// members. It holds references to the text and the mistakes, which must outlive it.
class LayoutParser {
 public:
  LayoutParser(const std::string& text, std::vector<std::string>& mistakes);
  std::shared_ptr<const LayoutFile> Parse();

 private:
  // The hidden `this` counts as the first argument, so the format is the third and its values
  // start at the fourth.
  [[gnu::format(printf, 3, 4)]] void Complain(int line, const char* format, ...);
  int GetLine(ptrdiff_t offset) const;
  int GetLine(const pugi::xml_node& node) const { return GetLine(node.offset_debug()); }

  LayoutElement ReadElement(const pugi::xml_node& node, int depth);
  void ReadAttribute(const pugi::xml_node& node, const pugi::xml_attribute& attribute,
                     LayoutElement& element);
  bool ReadBinding(const pugi::xml_attribute& attribute, LayoutElement& element);
  bool ReadCorner(const pugi::xml_attribute& attribute, LayoutElement& element);
  bool ReadCustom(const pugi::xml_attribute& attribute, LayoutElement& element);
  bool ReadProperty(const pugi::xml_node& node, const pugi::xml_attribute& attribute, LayoutElement& element);
  void AddProperty(LayoutElement& element, PropertyId id, const LayoutValue& value, int particleProperty = 0);

  void ReadSequences(const pugi::xml_node& root);
  void ReadSounds(const pugi::xml_node& node, LayoutSequence& sequence);
  void ReadKeys(const pugi::xml_node& node, LayoutElement& element, bool isRoot);
  bool ReadKey(std::string_view text, const Attribute& attribute, bool language, KeyedProperty& keyed,
               LayoutKey& key);
  int FindKeyed(const Attribute& attribute, LayoutElement& element);

  const std::string& text_;
  std::vector<std::string>& mistakes_;
  // Offsets at which lines begin, in rising order as GetLine's binary search needs them. The first
  // line begins at 0.
  std::vector<ptrdiff_t> lineStarts_{0};
  std::shared_ptr<LayoutFile> file_ = std::make_shared<LayoutFile>();
};

LayoutParser::LayoutParser(const std::string& text, std::vector<std::string>& mistakes)
    : text_(text), mistakes_(mistakes) {
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\n') lineStarts_.push_back(i + 1);
  }
}

// Only notes the mistake; the caller decides what is skipped. Messages longer than the buffer are
// cut off, which keeps long attribute values in check.
void LayoutParser::Complain(int line, const char* format, ...) {
  char message[300];
  va_list arguments;
  va_start(arguments, format);
  std::vsnprintf(message, sizeof message, format, arguments);
  va_end(arguments);
  mistakes_.push_back("line " + std::to_string(line) + ": " + message);
}

int LayoutParser::GetLine(ptrdiff_t offset) const {
  auto next = std::upper_bound(lineStarts_.begin(), lineStarts_.end(), offset);
  return static_cast<int>(next - lineStarts_.begin());
}

std::shared_ptr<const LayoutFile> LayoutParser::Parse() {
  pugi::xml_document document;
  pugi::xml_parse_result result = document.load_buffer(text_.data(), text_.size());
  if (!result) {
    Complain(GetLine(result.offset), "%s", result.description());
    return nullptr;
  }
  pugi::xml_node root = document.document_element();
  // Has to come before ReadElement, since keys look their sequence up by name and add their tracks
  // to it.
  ReadSequences(root);
  file_->root = ReadElement(root, 1);
  // Only a "file" element has no class name.
  if (!file_->root.className.empty()) return file_;
  Complain(file_->root.line, "the root can't be another file");
  return nullptr;
}

// -- Nodes

LayoutElement LayoutParser::ReadElement(const pugi::xml_node& node, int depth) {
  LayoutElement element;
  element.line = GetLine(node);
  bool isFile = std::string_view(node.name()) == "file";
  if (!isFile) element.className = node.name();
  // Read ahead of the other attributes because AddProperty copies it into each value, wherever it
  // stands in the tag.
  element.language = node.attribute("language").as_bool();

  // All attributes come before the children: ReadKeys needs the element's source, corner and own
  // picture.
  for (const pugi::xml_attribute& attribute : node.attributes()) ReadAttribute(node, attribute, element);
  // A corner alone is a position too.
  if (node.attribute("corner") && !node.attribute("position")) {
    // Without this entry a corner on its own would add no position property to the element.
    AddProperty(element, PropertyId::kPosition, {});
  }
  // PropertyId gives the order of setting. The sort is stable, so properties with the same id,
  // such as those of particles, keep their order in the file.
  std::stable_sort(element.properties.begin(), element.properties.end(),
                   [](const LayoutProperty& a, const LayoutProperty& b) { return a.id < b.id; });
  if (isFile && element.source.empty()) Complain(element.line, "a nested file needs its 'src'");

  for (const pugi::xml_node& child : node.children()) {
    // Skips text and comments between the elements.
    if (child.type() != pugi::node_element) continue;
    std::string_view name = child.name();
    if (name == "keys") {
      ReadKeys(child, element, depth == 1);
    } else if (name == "sequence") {
      // Those in the root are passed over in silence, as ReadSequences has them already.
      if (depth > 1) Complain(GetLine(child), "sequences stand in the root");
    } else if (isFile) {
      Complain(GetLine(child), "nodes can't be added to a nested file");
    } else if (depth == kDeepestElement) {
      // The child is left out with everything below it, and its siblings are still read.
      Complain(GetLine(child), "nested too deep");
    } else {
      element.children.push_back(ReadElement(child, depth + 1));
    }
  }
  return element;
}

void LayoutParser::ReadAttribute(const pugi::xml_node& node, const pugi::xml_attribute& attribute,
                                 LayoutElement& element) {
  // The first reader that accepts the attribute ends the search. A reader says false both for a
  // name it does not know and for a bad value, so both end in the same complaint.
  if (ReadBinding(attribute, element) || ReadCorner(attribute, element) || ReadCustom(attribute, element) ||
      ReadProperty(node, attribute, element)) {
    return;
  }
  Complain(element.line, "<%s> can't have %s=\"%s\"", node.name(), attribute.name(), attribute.value());
}

bool LayoutParser::ReadBinding(const pugi::xml_attribute& attribute, LayoutElement& element) {
  std::string_view name = attribute.name();
  if (name == "member") {
    element.member = attribute.value();
  } else if (name == "selector") {
    element.selector = attribute.value();
  } else if (name == "language") {
    // ReadElement has set the flag already; here only the spelling is checked. pugixml takes words
    // starting with 1, t or y for true, and of the rest only "false" is accepted, so "no" is
    // reported.
    return element.language || std::string_view(attribute.value()) == "false";
  } else if (name == "src" && element.className.empty()) {
    element.source = attribute.value();
  } else if (name == "events") {
    element.events = attribute.as_uint();
    // Text that is no number reads as 0 and is refused too.
    return element.events > 0;
  } else {
    return false;
  }
  return true;
}

bool LayoutParser::ReadCorner(const pugi::xml_attribute& attribute, LayoutElement& element) {
  LayoutValue corner;
  if (std::string_view(attribute.name()) != "corner" ||
      !ParseLayoutValue(attribute.value(), ValueType::kChoice, "bottom-left bottom-right top-left top-right",
                        corner)) {
    return false;
  }
  // The place of the word works as two bits: "bottom-right" is 1 and sets right, "top-left" is 2
  // and sets top, "top-right" is 3 and sets both. The order of the words must stay.
  element.corner = {(corner.GetInteger() & 1) != 0, (corner.GetInteger() & 2) != 0};
  return true;
}

bool LayoutParser::ReadCustom(const pugi::xml_attribute& attribute, LayoutElement& element) {
  std::string_view name = attribute.name();
  CustomProperty property;
  for (const CustomAttribute& custom : kCustomAttributes) {
    if (!name.starts_with(custom.prefix)) continue;
    property.type = custom.type;
    property.name = name.substr(custom.prefix.size());
    if (!ParseLayoutValue(attribute.value(), custom.valueType, {}, property.value)) return false;
  }
  // Titles are taken as plain text under a fixed name, without ParseLayoutValue.
  for (const auto& [title, titleProperty] : kTitleAttributes) {
    if (name != title) continue;
    property.type = CustomProperty::Type::kString;
    property.name = titleProperty;
    property.value.text = attribute.value();
  }
  // Neither a prefix nor a title matched, or nothing follows the prefix, as in "int." alone.
  if (property.name.empty()) return false;
  element.custom.push_back(std::move(property));
  return true;
}

bool LayoutParser::ReadProperty(const pugi::xml_node& node, const pugi::xml_attribute& attribute,
                                LayoutElement& element) {
  std::string_view name = attribute.name();
  unsigned nodeClass = GetNodeClass(element.className);
  LayoutValue value;
  if (const Attribute* known = FindByName(std::begin(kAttributes), std::end(kAttributes), name)) {
    // One shared bit is enough for the node to take the attribute.
    if (!(known->classes & nodeClass) ||
        !ParseLayoutValue(attribute.value(), known->type, known->choices, value)) {
      return false;
    }
    AddProperty(element, known->id, value);
    return true;
  }
  if (const FrameAttribute* frame =
          FindByName(std::begin(kFrameAttributes), std::end(kFrameAttributes), name)) {
    // The atlas is fetched from the node itself, so it may stand before or after the frame. All
    // three frame attributes use the same one.
    value.text = node.attribute("atlas").value();
    value.frame = attribute.value();
    if (!(frame->classes & nodeClass) || value.text.empty() || value.frame.empty()) return false;
    AddProperty(element, frame->picture, value);
    return true;
  }
  // Adds nothing by itself, since its value goes in with the frames; it only has to stand beside a
  // "frame".
  if (name == "atlas") return node.attribute("frame") != nullptr;

  // Particle names are tried last and only for classes that may be particle systems, which
  // includes game classes. The index found is stored next to the value, because all of them share
  // one PropertyId.
  int particle = nodeClass & kParticleNode ? FindParticleProperty(name) : -1;
  if (particle < 0 || !ParseParticleProperty(particle, attribute.value(), value)) return false;
  AddProperty(element, PropertyId::kParticles, value, particle);
  return true;
}

void LayoutParser::AddProperty(LayoutElement& element, PropertyId id, const LayoutValue& value,
                               int particleProperty) {
  element.properties.push_back({id, particleProperty, value});
  // Set on the copy in the element, so a parsed value needs no knowledge of the language.
  element.properties.back().value.inLanguageFolder = element.language;
}

// -- Sequences

void LayoutParser::ReadSequences(const pugi::xml_node& root) {
  // Runs parallel to file_->sequences: both grow only for accepted sequences, so nodes[i] belongs
  // to sequences[i] in the second pass.
  std::vector<pugi::xml_node> nodes;
  for (const pugi::xml_node& node : root.children("sequence")) {
    LayoutSequence sequence;
    sequence.name = node.attribute("name").value();
    // Keys and `next` find sequences by name, so one without a name or with a name already used is
    // dropped.
    if (sequence.name.empty() || file_->FindSequence(sequence.name) >= 0) {
      Complain(GetLine(node), "a sequence needs a name of its own, not '%s'", sequence.name.c_str());
      continue;
    }
    LayoutValue length;
    const char* text = node.attribute("length").value();
    if (ParseLayoutValue(text, ValueType::kNumber, {}, length) && length.GetNumber() >= 0) {
      sequence.length = length.GetNumber();
    } else {
      // The sequence stays with length 0, so that keys naming it are still matched.
      Complain(GetLine(node), "'%s' is no length", text);
    }
    sequence.keeps = node.attribute("keeps").as_bool();
    sequence.isCut = node.attribute("cut").as_bool();
    // Comes after length and cut, which the times of the sounds are checked against.
    ReadSounds(node, sequence);
    file_->sequences.push_back(std::move(sequence));
    nodes.push_back(node);
  }
  // A second pass, because `next` may name a sequence that stands further down.
  for (size_t i = 0; i < nodes.size(); ++i) {
    const char* next = nodes[i].attribute("next").value();
    // -1 when nothing is to follow. An absent attribute reads as "" and matches nothing, as
    // unnamed sequences were refused; only a name that was given and not found is a mistake.
    file_->sequences[i].next = file_->FindSequence(next);
    if (*next && file_->sequences[i].next < 0) Complain(GetLine(nodes[i]), "there is no sequence '%s'", next);
    if (!nodes[i].attribute("auto").as_bool()) continue;
    if (file_->autoPlay >= 0) Complain(GetLine(nodes[i]), "only one sequence can start by itself");
    // With several marked the last one counts, after a complaint.
    file_->autoPlay = static_cast<int>(i);
  }
}

// "time name; time name".
void LayoutParser::ReadSounds(const pugi::xml_node& node, LayoutSequence& sequence) {
  for (std::string_view text : SplitLayoutText(node.attribute("sounds").value(), ';')) {
    const std::vector<std::string_view> words = SplitLayoutText(text, ' ');
    LayoutValue time;
    // "0.5 pop" gives the sound "pop" at 0.5. Times past the end are allowed only in a cut
    // sequence. A bad entry is skipped and the others stay.
    if (words.size() == 2 && ParseLayoutValue(words[0], ValueType::kNumber, {}, time) &&
        time.GetNumber() >= 0 && (sequence.isCut || time.GetNumber() <= sequence.length)) {
      sequence.sounds.push_back({time.GetNumber(), std::string(words[1])});
    } else {
      Complain(GetLine(node), "'%s' is no time with a sound", std::string(text).c_str());
    }
  }
}

// Reads one <keys> tag into one track: a single property of this element in a single sequence.
// Each early return leaves the sequence without the track. FindKeyed runs only after the checks on
// sequence and property, so refused tags up to there add nothing to file_->keyed.
void LayoutParser::ReadKeys(const pugi::xml_node& node, LayoutElement& element, bool isRoot) {
  int line = GetLine(node);
  const char* name = node.attribute("sequence").value();
  const char* property = node.attribute("property").value();
  int sequence = file_->FindSequence(name);
  const Attribute* known = FindByName(std::begin(kKeyAttributes), std::end(kKeyAttributes), property);
  // Shared parts also move in sequences that only some files have.
  if (sequence < 0 && node.attribute("optional").as_bool()) return;
  if (sequence < 0) return Complain(line, "there is no sequence '%s'", name);
  // "sequence" plays a sequence of a nested file, so it needs an element with a source.
  if (!known || !(known->classes & GetNodeClass(element.className)) ||
      (known->id == PropertyId::kSequence && element.source.empty())) {
    return Complain(line, "keys can't move '%s'", property);
  }
  // Whoever places the file sets these.
  if (isRoot && (known->id == PropertyId::kPosition || known->id == PropertyId::kScale ||
                 known->id == PropertyId::kVisible)) {
    return Complain(line, "a file can't move the %s of its own root", property);
  }

  LayoutTrack track;
  // Kept as an index because file_->keyed can move in memory as it grows.
  track.keyed = FindKeyed(*known, element);
  for (std::string_view text : SplitLayoutText(node.attribute("values").value(), ';')) {
    LayoutKey key;
    if (ReadKey(text, *known, element.language, file_->keyed[track.keyed], key)) {
      track.keys.push_back(key);
    } else {
      Complain(line, "'%s' is no key", std::string(text).c_str());
    }
  }
  if (track.keys.empty()) return Complain(line, "there are no keys");
  // Keys may stand in any order in the file. Those with equal times keep the order in which they
  // were written.
  std::stable_sort(track.keys.begin(), track.keys.end(),
                   [](const LayoutKey& a, const LayoutKey& b) { return a.time < b.time; });
  // Just a complaint; the track is still added with all its keys.
  if (!file_->sequences[sequence].isCut && track.keys.back().time > file_->sequences[sequence].length) {
    Complain(line, "the last key comes after the end of '%s'", name);
  }

  std::vector<LayoutTrack>& tracks = file_->sequences[sequence].tracks;
  // Finds the place that keeps the tracks sorted by `keyed`. With tracks for 0, 2 and 5, a new one
  // for 3 goes before 5; if the place found already has the same number, it is a duplicate and the
  // first one stays.
  auto place = std::lower_bound(tracks.begin(), tracks.end(), track.keyed,
                                [](const LayoutTrack& each, int keyed) { return each.keyed < keyed; });
  if (place != tracks.end() && place->keyed == track.keyed) {
    return Complain(line, "'%s' has keys for this %s already", name, property);
  }
  tracks.insert(place, std::move(track));
}

// "time value [easing]"; a picture has no easing.
bool LayoutParser::ReadKey(std::string_view text, const Attribute& attribute, bool language,
                           KeyedProperty& keyed, LayoutKey& key) {
  // Blanks and line breaks at both ends are cut off, so the values can be spread over several
  // lines. The check for npos guarantees a character that is not blank, which the cut at the end
  // relies on.
  size_t start = text.find_first_not_of(" \t\r\n");
  if (start == std::string_view::npos) return false;
  text.remove_prefix(start);
  text.remove_suffix(text.size() - 1 - text.find_last_not_of(" \t\r\n"));
  // Without a space the whole text is the time, and the value left after it is empty.
  size_t timeEnd = std::min(text.find(' '), text.size());
  LayoutValue time, value, easing;
  if (!ParseLayoutValue(text.substr(0, timeEnd), ValueType::kNumber, {}, time) || time.GetNumber() < 0) {
    return false;
  }
  key.time = time.GetNumber();
  text.remove_prefix(std::min(timeEnd + 1, text.size()));

  if (attribute.id == PropertyId::kPicture) {
    if (!ParseLayoutValue(text, ValueType::kPicture, {}, value)) return false;
    value.inLanguageFolder = language;
    key.easing = Easing::kInstant;
    // The size before the push is the index the new picture gets. FindKeyed has filled place 0, so
    // the first key has 1.
    key.numbers[0].value = static_cast<double>(keyed.pictures.size());
    keyed.pictures.push_back(std::move(value));
    return true;
  }

  if (attribute.id == PropertyId::kSequence) {
    // An index can't be blended with another one, so these keys switch at once, as pictures do.
    key.easing = Easing::kInstant;
    key.numbers[0].value = static_cast<double>(keyed.sequences.size());
    keyed.sequences.emplace_back(text);
    return !text.empty();
  }

  // For "1 50 out" the rest is "50 out": the last word starts at 3, "out" is choice 3 and so
  // Easing::kOut, and "50" remains as the value. With no space rfind gives npos, which plus 1 is
  // 0, and the whole text is the value.
  size_t lastWord = text.rfind(' ') + 1;
  if (lastWord > 0 && ParseLayoutValue(text.substr(lastWord), ValueType::kChoice,
                                       "instant linear in out in-out back bounce", easing)) {
    // The words above stand in the order of Easing, so a new easing needs the same place in both.
    key.easing = static_cast<Easing>(easing.GetInteger());
    text = text.substr(0, lastWord - 1);
  }
  // A flag has nothing between on and off, so an easing written in the key is overruled.
  if (attribute.id == PropertyId::kVisible) key.easing = Easing::kInstant;
  if (!ParseLayoutValue(text, attribute.type, attribute.choices, value)) return false;
  std::copy_n(value.numbers.begin(), key.numbers.size(), key.numbers.begin());
  return true;
}

// The element's property as something that sequences move; its first picture is the file's own.
int LayoutParser::FindKeyed(const Attribute& attribute, LayoutElement& element) {
  // The same property moved by several sequences shares one entry, so their tracks carry the same
  // number.
  for (int keyed : element.keyed) {
    if (file_->keyed[keyed].id == attribute.id) return keyed;
  }
  // The reference holds only until file_->keyed grows again, which does not happen before the
  // return.
  KeyedProperty& keyed = file_->keyed.emplace_back();
  keyed.id = attribute.id;
  // Copied so that positions in keys count from the same corner as the element's own.
  keyed.corner = element.corner;
  if (attribute.id == PropertyId::kPicture) {
    // Place 0 is taken even if the element has no picture, and then holds an empty value.
    // KeyedNode relies on it, as its own pose for pictures is 0.
    LayoutValue& own = keyed.pictures.emplace_back();
    for (const LayoutProperty& property : element.properties) {
      if (property.id == PropertyId::kPicture) own = property.value;
    }
  }
  if (attribute.id == PropertyId::kSequence) keyed.sequences.emplace_back();  // outside of keys it goes on
  // The element remembers the index, which finds the entry again for the next <keys> tag.
  element.keyed.push_back(static_cast<int>(file_->keyed.size()) - 1);
  return element.keyed.back();
}

}  // namespace

// Mistakes are added to the caller's list, and a file can come back along with some. Callers that
// want a flawless layout have to look at both.
std::shared_ptr<const LayoutFile> ParseLayout(const std::string& text, std::vector<std::string>& mistakes) {
  return LayoutParser(text, mistakes).Parse();
}

}  // namespace engine
