#pragma once

#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

namespace engine {

// Where each resource lies (in the app or in a downloaded pack), and the language in which the game is shown.
// The director holds the one instance.
class ResourceConfig {
 public:
  // One folder of the resource tree. Paths are separated by backslashes.
  struct ResourceConfigData {
    int minor_ver = 0;
    std::string category, type;
    bool encrypt = false;
    std::string path;
    bool folder_non_recursive = false;
    ResourceConfigData* parent = nullptr;
    std::vector<ResourceConfigData*> children;

    void Init() { *this = ResourceConfigData(); }
    std::string GetPakName(int major) const;  // "" unless the type is "folder"
  };

  ResourceConfig();

  // -- The tree
  void InitData();
  void Uninit() { InitData(); }
  void Init(const pugi::xml_document& list);  // language and present nodes stay
  void SetResourceConfigData(const ResourceConfigData& data);
  static std::vector<std::string> GetPathHierarchy(const std::string& path);
  // The deepest folder that covers the file, or none; `rest` is the file's path behind that folder's.
  const ResourceConfigData* GetResourceConfigData(const std::string& filePath, std::string& rest) const;
  int GetMajorVersion() const { return majorVersion_; }

  // -- The language: its number and folder in languages.h
  void LoadLanguageInfo();
  void LoadLanguageOption();
  void SetLanguageData(int option);
  void SetLanguageOption(int option);
  void SetLanguageOptionAndId(int option, const std::string& id);
  int GetLanguageOption() const { return languageOption_; }
  const std::string& GetLanguageId() const { return languageId_; }
  const std::string& GetLanguageFontPath() const { return fontPath_; }
  bool IsLanguageInfoLoaded() const { return languageInfoLoaded_; }

 private:
  void SetRootResourceConfigData();

  int majorVersion_ = 0;
  std::vector<std::unique_ptr<ResourceConfigData>> nodes_;
  ResourceConfigData* root_ = nullptr;
  std::unique_ptr<pugi::xml_document> languageData_;
  int languageOption_ = 1;
  std::string languageId_, fontPath_;
  bool languageInfoLoaded_ = false;
};

}  // namespace engine
