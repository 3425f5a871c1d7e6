#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "engine/draw/texture.h"

namespace engine {

// Bytes of resource files by exact path, read once. Whoever holds them keeps them through a purge.
class FileCache {
 public:
  static FileCache& Get();

  std::shared_ptr<const std::string> Load(
      const std::string& path);                          // none when empty or unreadable; not kept then
  Ref<Texture> LoadAtlas(const std::string& plistPath);  // a property list with its picture, on first use
  // Anything made from a file's bytes once, kept as long as they are (parsed layouts).
  std::shared_ptr<void> GetParsed(const std::string& path) const;
  void SetParsed(const std::string& path, std::shared_ptr<void> parsed);
  void Purge();

 private:
  struct File {
    std::shared_ptr<const std::string> bytes;
    std::shared_ptr<void> parsed;
  };
  FileCache() = default;

  std::unordered_map<std::string, File> files_;
};

// After an update of the game's files: layouts, pictures, fonts and sounds are read again when they are next
// asked for. What is in use stays as it is.
void ReadResourcesAnew();

}  // namespace engine
