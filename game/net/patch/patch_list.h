#pragma once

#include <map>
#include <pugixml.hpp>
#include <string>

// One resource pack, as a resource list names it.
struct PatchFileData {
  int minor_ver = 0;
  std::string category;
  std::string type;  // "folder" stays a zip, "folder_release" is unpacked
  bool encrypt = false;
  bool folder_non_recursive = false;
  std::string language_id;  // only for players of this language; "" for all
  std::string url;
  std::string md5;

  bool IsUnpacked() const { return type == "folder_release"; }
  bool IsPack() const { return type == "folder" || IsUnpacked(); }
  bool BelongsTo(const std::string& languageId) const {
    return language_id.empty() || language_id == languageId;
  }
};

// A resource list: every pack by the folder for which it stands, its parts separated by backslashes.
struct PatchFileInfo {
  int major_ver = 0;
  std::map<std::string, PatchFileData> links;

  void Init(int major = 0);
  bool Parse(const pugi::xml_document& document);  // false when it is no list
  bool Save(const std::string& path) const;

  // How the pack is called on the device; "" for an empty path.
  static std::string GetPakFileName(const std::string& path, int major, int minor);
};
