/*
 * Writes the given pairs into a new zip archive through minizip, in the order of the list.
 */
#pragma once

#include <zip.h>

#include <string>
#include <utility>
#include <vector>

namespace tests {

// A resource pack with these files: name and content.
inline void WritePack(const std::string& path,
                      const std::vector<std::pair<std::string, std::string>>& files) {
  zipFile pack = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
  for (const auto& [name, content] : files) {
    zipOpenNewFileInZip(pack, name.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 1);
    zipWriteInFileInZip(pack, content.data(), static_cast<unsigned>(content.size()));
    zipCloseFileInZip(pack);
  }
  // The zip's central directory is written on closing, so the pack can't be read before this.
  zipClose(pack, nullptr);
}

}  // namespace tests
