#pragma once

#include <filesystem>
#include <string>

namespace loopback {

// What the game fetches while it runs: faces and the pictures of the news, from the content's folder
// "Server".
class Pictures {
 public:
  explicit Pictures(const std::filesystem::path& content) : folder_(content / "Server") {}

  // The file of "/pictures/FOLDER/NAME.png", or an empty path. A name can't leave the folder.
  std::filesystem::path Find(const std::string& path) const;

 private:
  std::filesystem::path folder_;
};

}  // namespace loopback
