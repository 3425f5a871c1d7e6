#pragma once

#include <filesystem>
#include <string>

namespace loopback {

// The resource packs: a folder with the packs and their list, "resource_config.xml". The list names no
// addresses; the server adds its own.
class Packs {
 public:
  explicit Packs(std::filesystem::path folder) : folder_(std::move(folder)) {}

  std::string GetList(const std::string& address) const;
  // The file of "/packs/NAME", or an empty path. A name can't leave the folder.
  std::filesystem::path Find(const std::string& path) const;

 private:
  std::filesystem::path folder_;
};

}  // namespace loopback
