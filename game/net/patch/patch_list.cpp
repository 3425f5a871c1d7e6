/*
 * Turns the XML resource list into a map from folder path to pack and back again, and derives the
 * pack's file name from path and version. Parsing brings all paths into one spelling and drops
 * those that could lead outside, so later code can build file and folder names from the keys.
 */
#include "game/net/patch/patch_list.h"

#include <algorithm>
#include <sstream>

#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"

namespace {

// Paths name files and a folder that is deleted with everything in it, so they may only lead downwards.
bool IsSafePath(const std::string& path) {
  auto parts = engine::ResourceConfig::GetPathHierarchy(path);
  // A path without parts is refused as well, since it would stand for the top folder itself.
  return !parts.empty() && std::none_of(parts.begin(), parts.end(),
                                        [](const auto& part) { return part == "." || part == ".."; });
}

}  // namespace

void PatchFileInfo::Init(int major) {
  major_ver = major;
  links.clear();
}

bool PatchFileInfo::Parse(const pugi::xml_document& document) {
  pugi::xml_node root = document.child("root");
  // Returns before Init, so a document of another kind leaves the former list as it was.
  if (!root) return false;
  Init(root.attribute("major_ver").as_int());
  for (pugi::xml_node link : root.children("link")) {
    std::string path = link.attribute("path").as_string();
    // Done before the check and the insertion, so "a/b" and "a\b" share one key; the later link
    // replaces the earlier.
    std::replace(path.begin(), path.end(), '/', '\\');
    // Only this link is left out; the rest of the list still counts.
    if (!IsSafePath(path)) continue;
    // A missing attribute becomes 0, false or an empty text.
    links[path] = {.minor_ver = link.attribute("minor_ver").as_int(),
                   .category = link.attribute("category").as_string(),
                   .type = link.attribute("type").as_string(),
                   .encrypt = link.attribute("encrypt").as_bool(),
                   .folder_non_recursive = link.attribute("folder_non_recursive").as_bool(),
                   .language_id = link.attribute("language_id").as_string(),
                   .url = link.attribute("url").as_string(),
                   .md5 = link.attribute("md5").as_string()};
  }
  return true;
}

bool PatchFileInfo::Save(const std::string& path) const {
  pugi::xml_document document;
  pugi::xml_node declaration = document.append_child(pugi::node_declaration);
  declaration.append_attribute("version") = "1.0";
  declaration.append_attribute("encoding") = "UTF-8";
  declaration.append_attribute("standalone") = "no";
  pugi::xml_node root = document.append_child("root");
  root.append_attribute("major_ver") = major_ver;
  for (const auto& [folder, data] : links) {
    pugi::xml_node link = root.append_child("link");
    link.append_attribute("minor_ver") = data.minor_ver;
    link.append_attribute("category") = data.category.c_str();
    link.append_attribute("type") = data.type.c_str();
    link.append_attribute("encrypt") = data.encrypt;
    link.append_attribute("path") = folder.c_str();
    // Left out when unset; Parse reads the absence as the same default, so saving and loading
    // agree.
    if (data.folder_non_recursive) link.append_attribute("folder_non_recursive") = true;
    if (!data.language_id.empty()) link.append_attribute("language_id") = data.language_id.c_str();
    link.append_attribute("md5") = data.md5.c_str();
    link.append_attribute("url") = data.url.c_str();
  }
  // The whole text is built in memory first, so that the file can be replaced in one step.
  std::ostringstream text;
  document.save(text, "\t");
  std::string bytes = text.str();
  return engine::WriteFileAtomically(path, bytes.data(), bytes.size());
}

std::string PatchFileInfo::GetPakFileName(const std::string& path, int major, int minor) {
  if (path.empty()) return "";
  std::string name = path;
  std::replace(name.begin(), name.end(), '\\', '-');
  // Path "ui\icons" with versions 3 and 12 becomes "ui-icons-3-12.pak". A new version thus gets a
  // new file and doesn't overwrite the old one.
  return name + "-" + std::to_string(major) + "-" + std::to_string(minor) + ".pak";
}
