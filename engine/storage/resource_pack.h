#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

namespace engine {

// A downloaded zip of resources, kept open. Entries are found with either slash, also with
// one in front.
class ResourcePack {
 public:
  static std::unique_ptr<ResourcePack> Open(const std::string& path);  // none when it is no zip
  ~ResourcePack();

  bool Has(const std::string& entry) const;
  std::optional<std::string> Read(const std::string& entry);  // none also when the entry is damaged

 private:
  struct Place;
  ResourcePack();
  void ListEntries();

  void* zip_ = nullptr;
  std::map<std::string, Place> places_;
};

}  // namespace engine
