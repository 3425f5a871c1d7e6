/*
 * Checks that the names used in a made XML file exist. FindUnknownNames has a Finder walk the
 * tree; Walk breaks attributes and texts into single values, Check decides from the value's form
 * or the field's name which set it belongs to, and Expect looks it up and records a problem with
 * its place. A value that fits no rule passes without a word.
 */
#include "content/tool/mentions.h"

#include <cstring>
#include <sstream>

namespace content {
namespace {

// A path with a % is a pattern to be filled in later, like "Graphics/a_%d.png", and can't be
// looked up. One without a dot names no single file.
bool IsPath(const std::string& value) {
  for (const char* folder : {"Graphics/", "Fonts/", "Sound/", "Shader/", "GameRes/"}) {
    if (value.starts_with(folder)) {
      return value.find('%') == std::string::npos && value.find('.') != std::string::npos;
    }
  }
  return false;
}

// A field's name tells what its value is.
bool NamesCaption(const std::string& field) {
  return field.find("capt") != std::string::npos || field.find("_cap_id") != std::string::npos ||
         field.starts_with("character_idx_");
}

bool NamesSound(const std::string& field) {
  return field == "effect_id" || field == "string.up_sound" || field == "string.down_sound" ||
         field == "sound_res_id" || field.ends_with("_effect_id");
}

// Also a table's "template_id_grade_1"
bool NamesTemplate(const std::string& field) {
  return field == "src_id" || field.find("template_id") != std::string::npos;
}

// Holds references to path, places and known names, so these must outlive it. The problems gather
// in the order of the walk.
class Finder {
 public:
  Finder(const std::string& path, const Places& places, const KnownNames& known)
      : path_(path), places_(places), known_(known) {}

  void Walk(pugi::xml_node node) {
    for (auto attribute : node.attributes()) {
      const std::string name = attribute.name();
      if (name == "values") {  // keyframes: pictures among numbers
        std::istringstream words(attribute.value());
        // Each word is cut at its semicolon. Numbers pass, because "values" is no field with a
        // rule and just the paths among them are looked up.
        for (std::string word; words >> word;) Check(node, name, word.substr(0, word.find(';')));
      } else if (name == "sounds") {  // of a sequence: time and name in turn
        std::istringstream words(attribute.value());
        // Words are taken in pairs: from "0.5 hit; 2 bang" come hit and bang.
        for (std::string time, sound; words >> time >> sound;)
          Expect(node, known_.sounds, sound.substr(0, sound.find(';')), "sound effect");
      } else {
        Check(node, name, attribute.value());
      }
    }
    // The frame attributes hold bare names and mean something only together with the atlas: atlas
    // "a.plist" and frame "b" are looked up as "a.plist#b".
    if (auto atlas = node.attribute("atlas")) {
      for (const char* name : {"frame", "frame-highlighted", "frame-disabled"}) {
        if (auto frame = node.attribute(name)) {
          Expect(node, known_.frames, std::string(atlas.value()) + "#" + frame.value(), "frame");
        }
      }
    }
    for (auto child : node.children()) {
      if (child.type() == pugi::node_element)
        Walk(child);
      else
        Check(node, node.name(), child.value());
    }
  }

  std::vector<std::string> problems;

 private:
  void Check(pugi::xml_node node, const std::string& field, const std::string& value) {
    if (value.empty()) return;
    // The form of the value goes before the field's name, so a path is checked as a path in
    // whatever field it stands.
    if (IsPath(value)) {
      const size_t mark = value.find('#');
      // In a font the part after # isn't checked, just the file. Elsewhere a # marks a frame of an
      // atlas, and the whole value is looked up.
      if (value.starts_with("Fonts/")) return Expect(node, known_.files, value.substr(0, mark), "font");
      if (mark != std::string::npos) return Expect(node, known_.frames, value, "frame");
      // Lists of layouts name their sources, "x.ccb".
      return Expect(node, known_.files, value.ends_with(".ccb") ? value + 'i' : value, "file");
    }
    if (NamesSound(field)) return Expect(node, known_.sounds, value, "sound effect");
    if (NamesTemplate(field)) return Expect(node, known_.templates, value, "entity template");
    if (field == "drop_item_group_id") return Expect(node, known_.dropGroups, value, "group of drop items");
    if (field == "visualizer_id") {
      std::istringstream looks(value);
      // Several ids may be given, parted by commas without spaces; each is looked up by itself.
      for (std::string id; std::getline(looks, id, ',');) Expect(node, known_.looks, id, "visualizer");
      return;
    }
    // Layouts are exempt from the caption rule, though their paths and sounds have been checked
    // above.
    if (!NamesCaption(field) || path_.ends_with(".ccbi")) return;
    if (value == "set_in_code") return;  // a screen that has several descriptions
    std::istringstream list(value);
    for (std::string id; std::getline(list, id, ',');) Expect(node, known_.captions, id, "caption");
  }

  void Expect(pugi::xml_node node, const std::set<std::string>& names, const std::string& name,
              const char* kind) {
    if (names.contains(name)) return;
    auto place = places_.find(node.internal_object());
    // A node without a known place is reported under the path of the made file.
    problems.push_back((place != places_.end() ? place->second : path_) + ": there is no " + kind + " " +
                       name);
  }

  const std::string& path_;
  const Places& places_;
  const KnownNames& known_;
};

}  // namespace

std::vector<std::string> FindUnknownNames(const std::string& path, const pugi::xml_document& file,
                                          const Places& places, const KnownNames& known) {
  Finder finder(path, places, known);
  finder.Walk(file.document_element());
  // Returning a member of a local object would copy it; the move avoids that.
  return std::move(finder.problems);
}

}  // namespace content
