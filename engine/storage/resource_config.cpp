/*
 * Builds a tree of resource folders from an XML list, finds the deepest folder that covers a file,
 * and keeps the player's language with its folder id and font. nodes_ owns the nodes, while root_,
 * parent and children only point into it and become invalid with InitData. The constructor sets up
 * the bare root, and Init hangs the listed links below it. After InitData or Uninit there is no
 * root: links are dropped and lookups find nothing. LoadLanguageInfo has to parse the language
 * table before SetLanguageData can take an id and a font from it.
 */
#include "engine/storage/resource_config.h"

#include <algorithm>

#include "engine/storage/files.h"
#include "engine/storage/languages.h"
#include "engine/storage/user_defaults.h"

namespace engine {
namespace {

constexpr const char* kLanguageDataPath = "GameRes/Db/language_data.xml";
constexpr const char* kLanguageOptionKey = "language_opt";

std::string WithBackslashes(std::string path) {
  std::replace(path.begin(), path.end(), '/', '\\');
  return path;
}

ResourceConfig::ResourceConfigData* FindChild(const ResourceConfig::ResourceConfigData* folder,
                                              const std::string& path) {
  for (auto* child : folder->children)
    if (child->path == path) return child;
  return nullptr;
}

}  // namespace

// Path "GameRes\Db" with minor_ver 3 and major 2 gives "GameRes-Db-2-3.pak".
std::string ResourceConfig::ResourceConfigData::GetPakName(int major) const {
  if (type != "folder") return "";
  std::string name = path;
  std::replace(name.begin(), name.end(), '\\', '-');
  return name + "-" + std::to_string(major) + "-" + std::to_string(minor_ver) + ".pak";
}

ResourceConfig::ResourceConfig() {
  InitData();
  SetRootResourceConfigData();
}

void ResourceConfig::InitData() {
  majorVersion_ = 0;
  root_ = nullptr;
  nodes_.clear();
  languageData_.reset();
  languageOption_ = 1;
  languageId_ = FindLanguage(languageOption_).folder;
  fontPath_.clear();
  languageInfoLoaded_ = false;
}

void ResourceConfig::SetRootResourceConfigData() {
  root_ = nodes_.emplace_back(std::make_unique<ResourceConfigData>()).get();
  root_->type = "folder";
  root_->path = "root";
}

void ResourceConfig::Init(const pugi::xml_document& list) {
  pugi::xml_node root = list.child("root");
  if (!root) return;
  majorVersion_ = root.attribute("major_ver").as_int();
  for (pugi::xml_node link : root.children("link")) {
    ResourceConfigData data;
    data.path = WithBackslashes(link.attribute("path").value());
    if (data.path.empty()) continue;
    data.minor_ver = link.attribute("minor_ver").as_int();
    data.category = link.attribute("category").value();
    data.type = link.attribute("type").value();
    data.encrypt = link.attribute("encrypt").as_bool();
    data.folder_non_recursive = link.attribute("folder_non_recursive").as_bool();
    SetResourceConfigData(data);
  }
}

void ResourceConfig::SetResourceConfigData(const ResourceConfigData& data) {
  std::vector<std::string> parts = GetPathHierarchy(data.path);
  // Paths name pack files and folders, so none may lead elsewhere.
  bool leadsElsewhere = std::any_of(parts.begin(), parts.end(),
                                    [](const std::string& part) { return part == "." || part == ".."; });
  if (!root_ || parts.empty() || leadsElsewhere) return;

  ResourceConfigData* folder = root_;
  std::string path;
  for (size_t i = 0; i < parts.size(); ++i) {
    // The path is put together anew from its parts, so "a\\b\" is stored as "a\b", the form in
    // which GetResourceConfigData asks for it.
    path += (i ? "\\" : "") + parts[i];
    ResourceConfigData* child = FindChild(folder, path);
    if (!child) {
      // Folders on the way that no link has named yet get these values; a later link for the same
      // path replaces them.
      child = nodes_.emplace_back(std::make_unique<ResourceConfigData>()).get();
      child->category = "install";
      child->type = "folder";
      child->path = path;
      child->parent = folder;
      folder->children.push_back(child);
    }
    folder = child;
  }
  // The folder keeps its place in the tree and what lies below it.
  ResourceConfigData placed = data;
  // The node is overwritten where it stands, so pointers to it from its parent and children stay
  // right. Its place in the tree has to be copied over first, or the assignment would cut off the
  // folders below.
  placed.path = path;
  placed.parent = folder->parent;
  placed.children = std::move(folder->children);
  *folder = std::move(placed);
}

// Empty parts are left out: "\a\\b" gives "a" and "b". Behind the last backslash find returns
// npos, which min turns into the size, and the loop ends.
std::vector<std::string> ResourceConfig::GetPathHierarchy(const std::string& path) {
  std::vector<std::string> parts;
  for (size_t begin = 0; begin < path.size();) {
    size_t end = std::min(path.find('\\', begin), path.size());
    if (end > begin) parts.push_back(path.substr(begin, end - begin));
    begin = end + 1;
  }
  return parts;
}

// Only directories are matched, so a file without a slash finds nothing, and the root itself is
// never returned. If the tree has "GameRes" but not "GameRes\Db", then "GameRes/Db/a.xml" gives
// "GameRes", and rest is "\Db\a.xml". Without a match rest is left as it was.
const ResourceConfig::ResourceConfigData* ResourceConfig::GetResourceConfigData(const std::string& filePath,
                                                                                std::string& rest) const {
  if (!root_ || filePath.empty()) return nullptr;
  std::string file = WithBackslashes(filePath);
  size_t directoryEnd = file.rfind('\\');
  if (directoryEnd == std::string::npos) return nullptr;

  const ResourceConfigData* found = nullptr;
  std::string path;
  for (const std::string& part : GetPathHierarchy(file.substr(0, directoryEnd))) {
    path += (path.empty() ? "" : "\\") + part;
    const ResourceConfigData* child = FindChild(found ? found : root_, path);
    if (!child) break;
    found = child;
  }
  if (found) rest = file.substr(found->path.size());
  return found;
}

void ResourceConfig::LoadLanguageInfo() {
  languageData_ = std::make_unique<pugi::xml_document>();
  auto bytes = ReadFile(kLanguageDataPath, true);
  bool parsed = bytes && languageData_->load_buffer(bytes->data(), bytes->size());
  LoadLanguageOption();
  languageInfoLoaded_ = parsed && !fontPath_.empty();
}

void ResourceConfig::LoadLanguageOption() {
  languageOption_ = UserDefaults::Get().GetInt(kLanguageOptionKey, 1);
  SetLanguageData(languageOption_);
}

// Starts from the folder in languages.h, "eng" for an unknown number, and lets the table's row
// replace it. A row counts only with both an id and a font; otherwise fontPath_ keeps its value.
void ResourceConfig::SetLanguageData(int option) {
  languageId_ = FindLanguage(option).folder;
  if (!languageData_) return;
  pugi::xml_node row = languageData_->child("root").find_child_by_attribute("language_data", "no",
                                                                            std::to_string(option).c_str());
  if (!row.attribute("id") || !row.child("font_file_path")) return;
  languageId_ = row.attribute("id").value();
  fontPath_ = row.child_value("font_file_path");
}

void ResourceConfig::SetLanguageOption(int option) {
  languageOption_ = option;
  UserDefaults::Get().SetInt(kLanguageOptionKey, option);
  UserDefaults::Get().Flush();
  SetLanguageData(option);
}

// Takes the id from the caller instead of the table and leaves the font alone. The next
// LoadLanguageOption derives the id from the stored number again.
void ResourceConfig::SetLanguageOptionAndId(int option, const std::string& id) {
  languageOption_ = option;
  languageId_ = id;
  UserDefaults::Get().SetInt(kLanguageOptionKey, option);
  UserDefaults::Get().Flush();
}

}  // namespace engine
