#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Unpacks a resource pack, a plain zip.
class PakReleaser {
 public:
  explicit PakReleaser(std::string pakPath) : pakPath_(std::move(pakPath)) {}

  // False when anything fails, also when an entry would land outside the folder; nothing is written then.
  bool ExtractAll(const std::string& folder) const;
  // Whether every file of the pack lies unpacked in the folder, in its full size.
  bool IsExtracted(const std::string& folder) const;
  bool IsReadable() const;

 private:
  struct Entry {
    std::string target;  // where it belongs; a folder's ends in "/"
    uint64_t size;
  };
  // In the pack's order; false when the pack can't be read or an entry leads out of `folder`.
  bool ListEntries(const std::string& folder, std::vector<Entry>& entries) const;

  std::string pakPath_;
};
