/*
 * Creates a uniquely named folder under the system's temporary path and deletes the whole tree on
 * destruction.
 */
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>

// A folder for one test, gone with it.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    std::string path = std::filesystem::temp_directory_path() / "vantor_test_XXXXXX";
    // mkdtemp fills in the X letters in place, so it needs a writable buffer.
    path_ = std::string(mkdtemp(path.data())) + "/";
  }
  // A copy would remove the same folder while the other still uses it.
  TemporaryFolder(const TemporaryFolder&) = delete;
  ~TemporaryFolder() { std::filesystem::remove_all(path_); }

  const std::string& GetPath() const { return path_; }
  void Write(const std::string& name, const std::string& bytes) const {
    std::filesystem::create_directories(std::filesystem::path(path_ + name).parent_path());
    std::ofstream(path_ + name, std::ios::binary) << bytes;
  }

 private:
  std::string path_;
};
