/*
 * Parses a layout without building its nodes and reports its mistakes together with the names it
 * refers to. The names come from a walk through the element tree, then from the sequences and the
 * pictures used by their keys.
 */
#include <algorithm>

#include "engine/layout/layout_parser.h"
#include "engine/layout/layout_reader.h"

namespace engine {
namespace {

// Keeps the order of first use and leaves out empty names.
void AddOnce(std::vector<std::string>& names, const std::string& name) {
  if (!name.empty() && std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
}

// The text "ui" with the frame "star" gives "ui#star", so frames of one atlas stay apart.
std::string GetPictureName(const LayoutValue& picture) {
  return picture.frame.empty() ? picture.text : picture.text + "#" + picture.frame;
}

// Nodes, members and selectors are listed at each use with class and line, while files, fonts and
// pictures are listed once. A nested file has no class name and so adds no node.
void CollectNames(const LayoutElement& element, LayoutNames& names) {
  auto add = [&](std::vector<LayoutNames::Entry>& entries, const std::string& name) {
    if (!name.empty()) entries.push_back({name, element.className, element.line});
  };
  add(names.nodes, element.className);
  add(names.members, element.member);
  add(names.selectors, element.selector);
  AddOnce(names.files, element.source);
  for (const LayoutProperty& property : element.properties) {
    if (property.id == PropertyId::kFont) AddOnce(names.fonts, property.value.text);
    if (property.id == PropertyId::kPicture || property.id == PropertyId::kPictureHighlighted ||
        property.id == PropertyId::kPictureDisabled) {
      AddOnce(names.pictures, GetPictureName(property.value));
    }
  }
  for (const LayoutElement& child : element.children) CollectNames(child, names);
}

}  // namespace

std::vector<std::string> InspectLayout(const std::string& bytes, LayoutNames* names) {
  std::vector<std::string> mistakes;
  std::shared_ptr<const LayoutFile> file = ParseLayout(bytes, mistakes);
  // Without a parsed file the caller's names stay untouched. Mistakes alone don't prevent the
  // collecting, as a file can come with some.
  if (!file || !names) return mistakes;
  *names = {};
  names->rootClass = file->root.className;
  CollectNames(file->root, *names);
  for (const LayoutSequence& sequence : file->sequences) names->sequences.push_back(sequence.name);
  // Pictures in keys are not among the element properties. The first of each list repeats the
  // element's own, which AddOnce drops.
  for (const KeyedProperty& keyed : file->keyed) {
    for (const LayoutValue& picture : keyed.pictures) AddOnce(names->pictures, GetPictureName(picture));
  }
  return mistakes;
}

}  // namespace engine
